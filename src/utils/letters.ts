/** What people see as one letter each, an emoji of several signs too. */
export function lettersOf(text: string): string[] {
  return Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)
}

const wordSegmenter = new Intl.Segmenter('zh', { granularity: 'word' })

const opening = /[“‘（《「『【([]$/

/** The words of a text, with the signs and spaces that belong to them. */
export function wordsOf(text: string): string[] {
  const words: string[] = []
  for (const { segment, isWordLike } of wordSegmenter.segment(text)) {
    const last = words.at(-1)
    if (last === undefined || (isWordLike ? !opening.test(last) : opening.test(segment))) words.push(segment)
    else words[words.length - 1] = last + segment
  }
  return words
}
