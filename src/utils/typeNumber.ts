/**
 * Returns the text of a number field after a key of the keypad was tapped. The number has at most one point, at most `decimals`
 * digits after it, and no leading zeros. A key that doesn't fit changes nothing.
 */
export function typeNumber(text: string, key: string, decimals = 2): string {
  if (key === '.') return text.includes('.') ? text : `${text || '0'}.`
  const [, behind] = text.split('.')
  if (behind !== undefined && behind.length >= decimals) return text
  return text === '0' ? key : text + key
}
