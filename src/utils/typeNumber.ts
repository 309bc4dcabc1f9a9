/**
 * What stands in a number field after another key of the keypad: one point, at most so many digits behind it, no zeros in
 * front. A key that doesn't fit changes nothing.
 */
export function typeNumber(text: string, key: string, decimals = 2): string {
  if (key === '.') return text.includes('.') ? text : `${text || '0'}.`
  const [, behind] = text.split('.')
  if (behind !== undefined && behind.length >= decimals) return text
  return text === '0' ? key : text + key
}
