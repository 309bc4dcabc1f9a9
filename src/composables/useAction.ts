import { shallowReactive } from 'vue'
import { hideLoading, showLoading, toast } from '@/platform/notices'
import { forbidden } from '@/utils/device'
import { noSession } from '@/utils/openLogin'
import { isRefusal, reasonOf } from '@/utils/reasonOf'

interface Wishes {
  /** If this is set, a spinner with this text covers the page and blocks taps while the action runs. The text can be empty. */
  loading?: string
  /** Shown if the action fails with an error that has no message for users. */
  failure?: string
}

/**
 * Runs the action of a button, and calls `showFailure` if the action fails. `run` returns whether the action has succeeded.
 *
 * While an action is running, `run` ignores further calls and returns undefined. So each button needs its own `useAction`. For a button
 * that switches a state, such as a like, use `useSwitch`.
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

/**
 * Shows the reason of a failure. Shows nothing if the user already knows the reason: they have cancelled the action, the app offers to open
 * the settings, or the session has ended.
 */
export function showFailure(error: unknown, failure = '操作失败,请稍后尝试'): void {
  const isKnown = ['已取消', forbidden].includes(reasonOf(error)) || isRefusal(error, noSession)
  if (!isKnown) toast(reasonOf(error) || failure)
}
