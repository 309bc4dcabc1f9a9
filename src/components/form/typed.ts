import { lettersOf } from '@/utils/letters'
import { getStringByte } from '@/utils/validate'

/**
 * Returns the text of a field after an `input` or `compositionend` event, shortened by `fit`. The cursor keeps its place. While the user is
 * still typing a word with an input method, such as a Chinese keyboard, the text isn't shortened.
 *
 * Fields use this instead of `v-model`, because `v-model` ignores a word until the input method has finished it. Many phone keyboards
 * treat English words in the same way. So a button that needs a text would stay disabled while the user types the first word.
 */
export function typed(event: Event, fit = (text: string) => text): string {
  const field = event.target as HTMLInputElement | HTMLTextAreaElement
  const fitting = event instanceof InputEvent && event.isComposing ? field.value : fit(field.value)
  if (fitting === field.value) return fitting
  const cursor = fit(field.value.slice(0, field.selectionStart ?? undefined)).length
  field.value = fitting
  field.setSelectionRange(cursor, cursor)
  return fitting
}

/**
 * Shortens a text to its limit. A Chinese character counts as 2. Characters that don't fit are skipped, but shorter characters after them
 * are kept.
 */
export function fitBytes(text: string, limit: number): string {
  return lettersOf(text).reduce((kept, letter) => (getStringByte(kept + letter) > limit ? kept : kept + letter), '')
}
