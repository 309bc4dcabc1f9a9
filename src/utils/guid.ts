const alphabet = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz_-'

/** A new UUID, by which servers know messages and calls. */
export { v4 as guid } from 'uuid'

/** Writes an id of 32 hexadecimal digits in 22 characters, for the small codes on posters. */
export function short(id: string): string {
  if (id.length !== 32) throw new Error('guid格式异常')
  return `0${id}`.replace(/.../g, (digits) => {
    const value = parseInt(digits, 16)
    return alphabet.charAt(value >> 6) + alphabet.charAt(value & 63)
  })
}

/** Reads the id back. Short ids come from outside, so anything but 22 characters of the alphabet is refused. */
export function restore(shortId: string): string {
  if (!/^[\w-]{22}$/.test(shortId)) throw new Error('short-guid格式异常')
  const digits = shortId.replace(/../g, (pair) => {
    const value = alphabet.indexOf(pair.charAt(0)) * 64 + alphabet.indexOf(pair.charAt(1))
    return value.toString(16).padStart(3, '0')
  })
  return digits.replace(/^0/, '')
}

export default { short, restore }
