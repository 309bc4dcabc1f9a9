import { splitContent, type Mention } from './emoji'

/** What stands in an input, in order: words, people named there, and emoji by their names. */
export type Insert = string | Mention | { emoji: string }
export type Contents = Insert[]

/** The text as it is stored, with the people that it names. */
export function delta2param(contents: Contents): { content: string; mention: Mention[] } {
  const mention = contents.filter((insert) => typeof insert === 'object' && 'userId' in insert)
  return { content: contents.map(toStored).join('').trim(), mention: mention.map(({ userId, userName }) => ({ userId, userName })) }
}

/** A stored text, ready to be written on. */
export function param2delta({ content = '', mention = [] }: { content?: string; mention?: Mention[] }): Contents {
  return splitContent(content, mention).map((tag) => {
    if (tag.tag === 'user') return { userId: tag.userId, userName: tag.userName }
    return tag.tag === 'emoji' ? { emoji: tag.name } : tag.content
  })
}

/** How long a text is for people: an emoji counts as one letter, a person as their name with the "@". */
export function getWordLength(contents: Contents): number {
  return contents.reduce((length, insert) => length + lengthOf(insert), 0)
}

export const mostMentions = 4

function lengthOf(insert: Insert): number {
  if (typeof insert === 'string') return insert.length
  return 'emoji' in insert ? 1 : 1 + insert.userName.length
}

function toStored(insert: Insert): string {
  if (typeof insert === 'string') return insert
  return 'emoji' in insert ? `<e>${insert.emoji}</e>` : `<u>${insert.userName}</u>`
}
