import { appEvents } from '@/appEvents'
import { isCutOff } from '@/utils/ajax'
import { isRefusal } from '@/utils/reasonOf'
import { useAppEvent } from './useAppEvent'

/**
 * Without a network all that a page shows fails at once, or is what this phone has kept. As soon as one part is answered again,
 * because somebody has tapped it or the network is back, those that got no answer try once more. Gives a function in
 * which the loader has to run.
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
