import { shallowReactive } from 'vue'
import { hideLoading, showLoading, toast } from '@/platform/notices'
import { forbidden } from '@/utils/device'
import { noSession } from '@/utils/openLogin'
import { isRefusal, reasonOf } from '@/utils/reasonOf'

interface Wishes {
  /** Stands over the page while the work is being done and keeps its taps; '' shows the mark alone. */
  loading?: string
  /** Said when the work fails and nobody knows why. */
  failure?: string
}

/**
 * What a button starts: one thing at a time, with `isBusy` for the button. Gives whether it went well; nothing while
 * something else runs.
 *
 * One is one button: it drops a second deed without a word, and the first one's success would seem to confirm both. What a menu does
 * to a row takes its own, `useAction().run(…)`; a state that one tap switches in a row takes `useSwitch`.
 */
export function useAction() {
  const action = shallowReactive({ isBusy: false, run })

  async function run(work: () => Promise<unknown>, { loading, failure }: Wishes = {}): Promise<boolean | undefined> {
    if (action.isBusy) return
    action.isBusy = true
    if (loading !== undefined) showLoading(loading)
    try {
      await work()
      return true
    } catch (error) {
      complain(error, failure)
      return false
    } finally {
      action.isBusy = false
      if (loading !== undefined) hideLoading()
    }
  }

  return action
}

/** Tells a person why what they wait for has failed. Who turned back, is led to the settings or comes to the login page, knows. */
export function complain(error: unknown, failure = '操作失败,请稍后尝试'): void {
  const isKnown = ['已取消', forbidden].includes(reasonOf(error)) || isRefusal(error, noSession)
  if (!isKnown) toast(reasonOf(error) || failure)
}
