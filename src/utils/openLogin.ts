import { unauthPath } from '@/config'
import { openPage, topPage } from '@/platform/pageStack'

/** Opens the login page, unless the user is already on a login page. */
export function openLogin(): void {
  if (!topPage()?.route.startsWith('pages/login/')) openPage(unauthPath)
}

/** Returns an error with the code that servers send if there is no session. */
export function withoutSession(message: string): Error {
  return Object.assign(new Error(message), { retCode: noSession })
}

export const noSession = '12580'
