/** Splits a text into the characters that users see. An emoji is one character. */
export function lettersOf(text: string): string[] {
  return Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)
}

const wordSegmenter = new Intl.Segmenter('zh', { granularity: 'word' })

const opening = /[“‘（《「『【([]$/

/** Splits a text into words, each with its punctuation marks and spaces. */
export function wordsOf(text: string): string[] {
  const words: string[] = []
  for (const { segment, isWordLike } of wordSegmenter.segment(text)) {
    const last = words.at(-1)
    if (last === undefined || (isWordLike ? !opening.test(last) : opening.test(segment))) words.push(segment)
    else words[words.length - 1] = last + segment
  }
  return words
}
