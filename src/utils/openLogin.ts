import { unauthPath } from '@/config'
import { openPage, topPage } from '@/platform/pageStack'

/** Asks the user to log in; never twice on top of each other. */
export function openLogin(): void {
  if (!topPage()?.route.startsWith('pages/login/')) openPage(unauthPath)
}

/** The failure of what needs a session where there is none, the same as a server's. Nobody tells the user: the login page is there. */
export function withoutSession(message: string): Error {
  return Object.assign(new Error(message), { retCode: noSession })
}

export const noSession = '12580'
