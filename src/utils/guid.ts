const alphabet = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz_-'

/** Returns a new UUID, for example for a message or a call. */
export { v4 as guid } from 'uuid'

/** Shortens an id of 32 hexadecimal digits to 22 characters, to keep the scannable codes on shared pictures small. */
export function short(id: string): string {
  if (id.length !== 32) throw new Error('guid格式异常')
  return `0${id}`.replace(/.../g, (digits) => {
    const value = parseInt(digits, 16)
    return alphabet.charAt(value >> 6) + alphabet.charAt(value & 63)
  })
}

/** Converts a short id back to the original id. The short id comes from a scanned code, so this function throws an error if it isn't valid. */
export function restore(shortId: string): string {
  if (!/^[\w-]{22}$/.test(shortId)) throw new Error('short-guid格式异常')
  const digits = shortId.replace(/../g, (pair) => {
    const value = alphabet.indexOf(pair.charAt(0)) * 64 + alphabet.indexOf(pair.charAt(1))
    return value.toString(16).padStart(3, '0')
  })
  return digits.replace(/^0/, '')
}

export default { short, restore }
