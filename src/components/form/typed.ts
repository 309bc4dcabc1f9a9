import { lettersOf } from '@/utils/letters'
import { getStringByte } from '@/utils/validate'

/**
 * Returns the text of a field after an `input` or `compositionend` event. `fit` can shorten or correct the text, but not while a word is
 * unfinished, for example on a Chinese keyboard.
 *
 * Fields use this function instead of `v-model`. With `v-model`, a button that needs a text would stay disabled during the first word,
 * because Vue ignores unfinished words.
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

/** Shortens a text to its limit. A Chinese character counts as 2. */
export function fitBytes(text: string, limit: number): string {
  return lettersOf(text).reduce((kept, letter) => (getStringByte(kept + letter) > limit ? kept : kept + letter), '')
}
