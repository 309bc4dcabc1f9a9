/** Returns the text of a number field after a tap on a key of the keypad. Ignores a second point, and digits beyond the allowed `decimals`. */
export function typeNumber(text: string, key: string, decimals = 2): string {
  if (key === '.') return text.includes('.') ? text : `${text || '0'}.`
  const [, behind] = text.split('.')
  if (behind !== undefined && behind.length >= decimals) return text
  return text === '0' ? key : text + key
}
