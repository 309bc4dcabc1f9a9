import { lettersOf } from '@/utils/letters'
import { getStringByte } from '@/utils/validate'

/**
 * What stands in a field after an input or the end of a composed word, as far as it fits. A word on its way is left alone, and the
 * cursor stays in its place. It takes the place of `v-model`, which knows nothing of a word before its end: phones compose plain letters,
 * too, and a button that needs a text would stay off for too long.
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

/** As much of a text as its limit takes, a Chinese character counting 2: a letter that is too long is left out, a shorter one after it isn't. */
export function fitBytes(text: string, limit: number): string {
  return lettersOf(text).reduce((kept, letter) => (getStringByte(kept + letter) > limit ? kept : kept + letter), '')
}
