const letters: Record<string, string> = { nbsp: ' ', lt: '<', gt: '>', quot: '"', '#39': "'", amp: '&' }

// The patterns of this file use `[^<>]*` in tags, not `[^>]*`. Otherwise a text with many "<" but no ">" would take very long: after each
// "<", the whole rest of the text would be searched.

/** Tags inside a line, such as "<b>". `textOf` removes these tags, but replaces all other tags with spaces. */
const inLine = /<\/?(?:a|b|del|em|i|s|span|strike|strong|u)\b[^<>]*>/g

/** Returns the plain text of some HTML, shortened to `length` characters. */
export function textOf(html: string, length = Infinity): string {
  const text = html.replace(inLine, '').replace(/<[^<>]*>/g, ' ').replace(/&(nbsp|lt|gt|quot|#39|amp);/g, (_, name: string) => letters[name] ?? '').replace(/\s+/g, ' ').trim()
  return text.length > length ? [...text].slice(0, length).join('') : text
}

/** Returns the addresses of all pictures in some HTML. */
export function picturesOf(html: string): string[] {
  return [...html.matchAll(/<img\b[^<>]*?\ssrc="([^"]+)"/g)].map(([, address = '']) => address.replaceAll('&amp;', '&'))
}
