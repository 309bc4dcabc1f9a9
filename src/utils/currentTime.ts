import { shallowRef } from 'vue'
import { appEvents } from '@/appEvents'

const returns = shallowRef(0)
appEvents.on('appShow', () => (returns.value += 1))

/**
 * Returns the current time. Templates that use it are updated when the user returns to the app. Otherwise, a comment from yesterday would still
 * be marked as "刚刚" the next morning.
 */
export function currentTime(): Date {
  void returns.value
  return new Date()
}
