import { unauthPath } from '@/config'
import { openPage, topPage } from '@/platform/pageStack'

/** Asks the user to log in; never twice on top of each other. */
export function openLogin(): void {
  if (!topPage()?.route.startsWith('pages/login/')) openPage(unauthPath)
}

/** Ends what needs a session as a server does that knows of none: the user reads no more than the login page. */
export function withoutSession(message: string): Error {
  return Object.assign(new Error(message), { retCode: noSession })
}

export const noSession = '12580'
