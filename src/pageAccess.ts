import { h, nextTick, shallowRef, watch, type Component, type Ref } from 'vue'
import type { OpenPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import NoUser from './components/NoUser.vue'
import { routes } from './routes'

/** The start fetches this ahead: a chat needs it to open, also without a network. */
export const fetchAccessRules = () => import('./accessRules')

const nothing = () => undefined
const askToLogIn = () => h(NoUser, { hintText: '登录后就能继续' })

/**
 * Keeps a page to those whom it is for, since any page can be opened by its address. Guests are asked to log in first. Others see
 * the page at once, until it turns out that they have no right to it. Who was in stays when their session ends: what they have
 * typed is still there after the next login. For somebody else the page is made anew.
 */
export function replacementOf({ route, query }: OpenPage): Readonly<Ref<Component | undefined>> {
  const replacement = shallowRef<Component>()
  const audience = routes[route]?.isFor
  if (!audience) return replacement

  const user = useUserStore()
  let visitor = ''
  async function look(userId: string) {
    const former = visitor
    visitor = userId || former
    if (former && visitor !== former) {
      replacement.value = nothing
      await nextTick()
    }
    if (userId || !former) replacement.value = userId ? undefined : askToLogIn
    if (!userId || audience === 'user' || !audience) return
    // Where nobody can say, the page stays open: servers check each action.
    const refusal = await fetchAccessRules().then(({ refusalOf }) => refusalOf(audience, query.gid ?? query.id ?? ''), nothing)
    if (userId === user.userId) replacement.value = refusal
  }
  watch(() => user.userId, look, { immediate: true })
  return replacement
}
