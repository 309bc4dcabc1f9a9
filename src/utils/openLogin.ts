import { unauthPath } from '@/config'
import { openPage, topPage } from '@/platform/pageStack'

/** Opens the login page, unless a login page is already open. */
export function openLogin(): void {
  if (!topPage()?.route.startsWith('pages/login/')) openPage(unauthPath)
}

/** Returns the same error that servers send if there is no session. It isn't shown to the user, because the login page opens. */
export function withoutSession(message: string): Error {
  return Object.assign(new Error(message), { retCode: noSession })
}

export const noSession = '12580'
