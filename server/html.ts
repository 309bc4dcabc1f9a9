const letters: Record<string, string> = { nbsp: ' ', lt: '<', gt: '>', quot: '"', '#39': "'", amp: '&' }

// A tag ends at the next "<" at the latest: otherwise each "<" of a text without ">" would be read on to the text's end.

/** Stand within a line, so no blank comes in their place. */
const inLine = /<\/?(?:a|b|del|em|i|s|span|strike|strong|u)\b[^<>]*>/g

/** The words of a rich text, of which an excerpt takes the first so many letters. */
export function textOf(html: string, length = Infinity): string {
  const text = html.replace(inLine, '').replace(/<[^<>]*>/g, ' ').replace(/&(nbsp|lt|gt|quot|#39|amp);/g, (_, name: string) => letters[name] ?? '').replace(/\s+/g, ' ').trim()
  return text.length > length ? [...text].slice(0, length).join('') : text
}

/** The addresses of its pictures. */
export function picturesOf(html: string): string[] {
  return [...html.matchAll(/<img\b[^<>]*?\ssrc="([^"]+)"/g)].map(([, address = '']) => address.replaceAll('&amp;', '&'))
}
