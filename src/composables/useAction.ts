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
 * Each button takes one of its own. While one thing runs, a second is dropped without a word, and the success of the first would seem
 * to confirm both. So what a menu does to a row runs by `useAction().run(…)`; a state that one tap switches in a row takes `useSwitch`.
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
      showFailure(error, failure)
      return false
    } finally {
      action.isBusy = false
      if (loading !== undefined) hideLoading()
    }
  }

  return action
}

/** Tells the user why something has failed, unless they know: they turned back themselves, are led to the settings or come to the login page. */
export function showFailure(error: unknown, failure = '操作失败,请稍后尝试'): void {
  const isKnown = ['已取消', forbidden].includes(reasonOf(error)) || isRefusal(error, noSession)
  if (!isKnown) toast(reasonOf(error) || failure)
}
