import { toast } from '@/platform/notices'
import { typeNumber } from '@/utils/typeNumber'

/** Kilograms. */
export const heaviestPet = 100

/** A weight in kilograms after another key of the keypad. A key that would make it too heavy for a pet is refused. */
export function typeWeight(text: string, key: string, decimals: number): string {
  const typed = typeNumber(text, key, decimals)
  if (Number(typed) <= heaviestPet) return typed
  toast('体重超标')
  return text
}
