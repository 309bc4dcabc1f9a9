import { appEvents } from '@/appEvents'
import { isCutOff } from '@/utils/ajax'
import { isRefusal } from '@/utils/reasonOf'
import { useAppEvent } from './useAppEvent'

/**
 * Loads data again after a lost connection. Call `load` through the returned function. If `load` gets no response or only cached data,
 * `tryAgain` is called when the connection is back.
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
