import { appEvents } from '@/appEvents'
import { isCutOff } from '@/utils/ajax'
import { isRefusal } from '@/utils/reasonOf'
import { useAppEvent } from './useAppEvent'

/**
 * Loads data again after a lost connection. Without a network, all loaders fail or return cached data. As soon as one loader succeeds
 * again, `tryAgain` is called for all others. This function returns another function, through which the loader must be called.
 */
export function useRecovery(tryAgain: () => unknown) {
  let isLost = false
  useAppEvent('answered', () => isLost && void tryAgain())
  return async <Result>(load: () => Promise<Result>): Promise<Result> => {
    const wasLost = isLost
    isLost = false
    try {
      const result = await load()
      isLost = isCutOff()
      if (wasLost && !isLost) appEvents.emit('answered')
      return result
    } catch (error) {
      isLost = !isRefusal(error)
      throw error
    }
  }
}
