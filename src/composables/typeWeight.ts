import { toast } from '@/platform/notices'
import { typeNumber } from '@/utils/typeNumber'

/** The maximum weight of a pet, in kilograms. */
export const heaviestPet = 100

/**
 * Returns the text of a weight in kilograms after a key of the keypad was tapped. If the new weight is too heavy for a pet, shows a message
 * and returns the old text.
 */
export function typeWeight(text: string, key: string, decimals: number): string {
  const typed = typeNumber(text, key, decimals)
  if (Number(typed) <= heaviestPet) return typed
  toast('体重超标')
  return text
}
