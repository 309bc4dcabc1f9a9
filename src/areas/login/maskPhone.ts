/** Replaces the four middle digits of a mobile number with asterisks. */
export function maskPhone(text: string): string {
  return text.replace(/(?<!\d)(\d{3})\d{4}(\d{4})(?!\d)/, '$1****$2')
}
