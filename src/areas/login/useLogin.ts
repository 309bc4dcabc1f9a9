import { reactive, ref, watch } from 'vue'
import type { LoginReply } from '@/api/user'
import { leavePage } from '@/composables/leavePage'
import { useAction } from '@/composables/useAction'
import { openLayer } from '@/platform/layers'
import { usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'
import TermsSheet from './TermsSheet.vue'

export type Login = ReturnType<typeof useLogin>

/** What every way in shares: the user agrees to the terms first, and whoever is in comes back to where they were. `isBrief`: the terms are named in few words. */
export function useLogin({ isBrief = false } = {}) {
  const page = usePage()
  const user = useUserStore()
  const hasAgreed = ref(false)
  const action = useAction()

  function tick(isTicked: boolean) {
    hasAgreed.value = isTicked
  }

  /** Asks for consent where it is missing; false when the user closes the question. */
  async function agree(): Promise<boolean> {
    hasAgreed.value ||= (await openLayer<boolean>(TermsSheet, { isBrief })) ?? false
    return hasAgreed.value
  }

  function enter(request: () => Promise<LoginReply>, notice = '正在登录中') {
    const logIn = async () => {
      const before = user.token
      const { userInfo, hasOrder, ...session } = await request()
      // Whoever came in another way meanwhile stays who they are.
      if (user.token !== before) return void leavePage(page)
      await user.login({ ...session, userInfo: { ...userInfo, hasOrder } })
      void leavePage(page, { message: '登录成功', icon: 'success', wait: 0 })
    }
    return action.run(logIn, { loading: notice, failure: '登录失败' })
  }

  // The answer to a login page that was left too early lets the user in as well.
  watch(() => user.token, (token) => token && !action.isBusy && void leavePage(page))

  return reactive({ isBrief, hasAgreed, action, tick, agree, enter })
}
