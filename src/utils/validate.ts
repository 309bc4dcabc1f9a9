export function isValidPhone(phone: string | number): boolean {
  return /^1[3-9]\d{9}$/.test(String(phone))
}

export function isValidEmail(email: string): boolean {
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)
}

/** A web address, with or without its scheme. */
export function isValidUrl(address: string): boolean {
  return /^((https?|ftp):\/\/)?([\w-]+\.)+[a-z\d]+(\/[^/?#]*)*(\?[^#]+)?(#.+)?$/i.test(address)
}

/** The length by which names are capped: a Chinese character counts 2. */
export function getStringByte(text = ''): number {
  let length = 0
  for (let place = 0; place < text.length; place++) length += text.charCodeAt(place) > 255 ? 2 : 1
  return length
}

export default { isValidPhone, isValidUrl, getStringByte }
