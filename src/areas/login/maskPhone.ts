/** Hides the middle of a mobile number. */
export function maskPhone(text: string): string {
  return text.replace(/(?<!\d)(\d{3})\d{4}(\d{4})(?!\d)/, '$1****$2')
}
