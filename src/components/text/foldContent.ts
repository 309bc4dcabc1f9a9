import { lettersOf } from '@/utils/letters'
import type { ContentTag } from '@/utils/emoji'

/** So much of a text is shown folded: lines of so many letters, whatever they measure. */
interface Fold {
  lineSize: number
  lineLimit: number
}

/** How many lines a text fills. An emoji counts as one letter, a mention with its "@"; empty lines don't count. */
function countLines(tags: ContentTag[], lineSize: number): number {
  const lines = tags.map(shownText).join('').split('\n')
  return lines.reduce((count, line) => count + Math.ceil(lettersOf(line).length / lineSize), 0)
}

/** What is left of a text that is too long; nothing where it may stand as it is. */
export function foldContent(tags: ContentTag[], { lineSize, lineLimit }: Fold): ContentTag[] | undefined {
  if (countLines(tags, lineSize) <= lineLimit) return

  const folded: ContentTag[] = []
  let [line, column] = [1, 0]
  for (const tag of tags) {
    const letters = lettersOf(shownText(tag))
    const end = letters.findIndex((letter) => {
      const isBreak = letter === '\n'
      if (!isBreak) column += 1
      // An empty line counts for nothing, and neither does the break behind a full one.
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
