import { h, nextTick, shallowRef, watch, type Component, type Ref } from 'vue'
import type { OpenPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import NoUser from './components/NoUser.vue'
import { leavePage } from './composables/leavePage'
import { onNextPerson } from './composables/onNextPerson'
import { routes } from './routes'

/**
 * Loads the code that checks who may open a page. `main.ts` usually does this in advance. Otherwise, a user who opens a chat without a
 * network would see an error message, because the code can't be loaded.
 */
export const fetchAccessRules = () => import('./accessRules')

const nothing = () => undefined
const askToLogIn = () => h(NoUser, { hintText: '登录后就能继续' })

/**
 * Returns the component that replaces a page if the user may not open the page. Guests see a request to log in. Logged-in users see the
 * page while the app checks their rights. A page with `isPersonal` closes when another user logs in.
 */
export function replacementOf(page: OpenPage): Readonly<Ref<Component | undefined>> {
  const replacement = shallowRef<Component>()
  const { isFor: audience, isPersonal } = routes[page.route] ?? {}
  if (isPersonal) onNextPerson(() => void leavePage(page))
  if (!audience) return replacement

  const user = useUserStore()
  let visitor = ''
  const look = async (userId: string) => {
    const former = visitor
    visitor = userId || former
    // If another user has logged in, the page is created again. A page with `isPersonal` closes instead: a new chat page would mark the chat as
    // read for that user.
    if (former && visitor !== former) {
      replacement.value = nothing
      if (isPersonal) return
      await nextTick()
    }
    // After a logout the page stays open, so that typed text isn't lost.
    if (userId || !former) replacement.value = userId ? undefined : askToLogIn
    if (!userId || audience === 'user') return
    // If the check can't be carried out, the page stays open. This is safe, because the servers also check the user's rights.
    const refusal = await fetchAccessRules().then(({ refusalOf }) => refusalOf(audience, page.query.gid ?? page.query.id ?? ''), nothing)
    if (userId === user.userId) replacement.value = refusal
  }
  watch(() => user.userId, look, { immediate: true })
  return replacement
}
