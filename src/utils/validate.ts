export function isValidPhone(phone: string | number): boolean {
  return /^1[3-9]\d{9}$/.test(String(phone))
}

export function isValidEmail(email: string): boolean {
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)
}

/** "https://" may be missing. Addresses with a port aren't accepted. */
export function isValidUrl(address: string): boolean {
  return /^((https?|ftp):\/\/)?([\w-]+\.)+[a-z\d]+(\/[^/?#]*)*(\?[^#]+)?(#.+)?$/i.test(address)
}

/** Returns the length that counts for the limits of names: a Chinese character counts as 2. */
export function getStringByte(text = ''): number {
  let length = 0
  for (let place = 0; place < text.length; place++) length += text.charCodeAt(place) > 255 ? 2 : 1
  return length
}

export default { isValidPhone, isValidUrl, getStringByte }
