import { reactive, ref, watch } from 'vue'
import type { LoginReply } from '@/api/user'
import { leavePage } from '@/composables/leavePage'
import { useAction } from '@/composables/useAction'
import { openLayer } from '@/platform/layers'
import { usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'
import TermsSheet from './TermsSheet.vue'

export type Login = ReturnType<typeof useLogin>

/**
 * The common part of all login pages. `agree` makes sure that the user has accepted the terms. `enter` logs the user in and closes the page.
 * `isBrief` selects a shorter text about the terms.
 */
export function useLogin({ isBrief = false } = {}) {
  const page = usePage()
  const user = useUserStore()
  const hasAgreed = ref(false)
  const action = useAction()

  function tick(isTicked: boolean) {
    hasAgreed.value = isTicked
  }

  /** Asks the user to accept the terms, if they haven't done so yet. Returns false if they close the sheet instead. */
  async function agree(): Promise<boolean> {
    hasAgreed.value ||= (await openLayer<boolean>(TermsSheet, { isBrief })) ?? false
    return hasAgreed.value
  }

  function enter(request: () => Promise<LoginReply>, notice = '正在登录中') {
    const logIn = async () => {
      const before = user.token
      const { userInfo, hasOrder, ...session } = await request()
      // If the user has logged in elsewhere meanwhile, for example in another window, that login stays valid and this one isn't used.
      if (user.token !== before) return void leavePage(page)
      await user.login({ ...session, userInfo: { ...userInfo, hasOrder } })
      void leavePage(page, { message: '登录成功', icon: 'success', wait: 0 })
    }
    return action.run(logIn, { loading: notice, failure: '登录失败' })
  }

  // Closes the page if the user has logged in elsewhere, for example in another window.
  watch(() => user.token, (token) => token && !action.isBusy && void leavePage(page))

  return reactive({ isBrief, hasAgreed, action, tick, agree, enter })
}
