import { lettersOf } from '@/utils/letters'
import { getStringByte } from '@/utils/validate'

/**
 * Returns the text of a field after an `input` or `compositionend` event, shortened by `fit`. A word that is still being composed isn't
 * changed, and the cursor keeps its place.
 *
 * Fields use this instead of `v-model`, which ignores a word until it is complete. Phones also compose words of plain letters, so a button
 * that needs a text would stay disabled for too long.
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
 * Shortens a text to its limit, in which a Chinese character counts as 2. Characters that don't fit are skipped, but shorter ones after
 * them are kept.
 */
export function fitBytes(text: string, limit: number): string {
  return lettersOf(text).reduce((kept, letter) => (getStringByte(kept + letter) > limit ? kept : kept + letter), '')
}
