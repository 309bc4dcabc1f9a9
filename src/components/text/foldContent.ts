import { lettersOf } from '@/utils/letters'
import type { ContentTag } from '@/utils/emoji'

/** The maximum size of a folded text: `lineLimit` lines with `lineSize` characters each. The real width of the characters isn't measured. */
interface Fold {
  lineSize: number
  lineLimit: number
}

/** Counts the lines of a text. An emoji is one character, a mention includes its "@", and empty lines don't count. */
function countLines(tags: ContentTag[], lineSize: number): number {
  const lines = tags.map(shownText).join('').split('\n')
  return lines.reduce((count, line) => count + Math.ceil(lettersOf(line).length / lineSize), 0)
}

/** Returns the folded text, or undefined if the text is short enough. */
export function foldContent(tags: ContentTag[], { lineSize, lineLimit }: Fold): ContentTag[] | undefined {
  if (countLines(tags, lineSize) <= lineLimit) return

  const folded: ContentTag[] = []
  let [line, column] = [1, 0]
  for (const tag of tags) {
    const letters = lettersOf(shownText(tag))
    const end = letters.findIndex((letter) => {
      const isBreak = letter === '\n'
      if (!isBreak) column += 1
      // A line break at the start of a line adds no line. Either the line is empty, and empty lines don't count. Or the text has just filled
      // the previous line, and the step to this line is already counted.
      const isLineOver = isBreak ? column > 0 : column === lineSize
      if (isLineOver) [line, column] = [line + 1, 0]
      return line > lineLimit
    })
    folded.push(end < 0 ? tag : cut(tag, letters.slice(0, end + 1).join('')))
    if (end >= 0) break
  }
  return [...folded, { tag: 'txt', content: '...' }]
}

const shownText = ({ tag, content }: ContentTag) => (tag === 'user' ? `@${content}` : tag === 'emoji' ? ' ' : content)

function cut(tag: ContentTag, text: string): ContentTag {
  if (tag.tag === 'txt') return { tag: 'txt', content: text.trimEnd() }
  return tag.tag === 'user' ? { ...tag, content: text.slice(1) } : tag
}
