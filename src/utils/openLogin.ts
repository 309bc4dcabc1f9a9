import { unauthPath } from '@/config'
import { openPage, topPage } from '@/platform/pageStack'

/** Asks the user to log in; never twice on top of each other. */
export function openLogin(): void {
  if (!topPage()?.route.startsWith('pages/login/')) openPage(unauthPath)
}
