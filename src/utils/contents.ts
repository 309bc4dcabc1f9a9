import { splitContent, type Mention } from './emoji'

/** One part of an input's content: plain text, a mention, or an emoji by its name. */
export type Insert = string | Mention | { emoji: string }
export type Contents = Insert[]

/** Converts the content of an input to the stored text and its list of mentions. */
export function delta2param(contents: Contents): { content: string; mention: Mention[] } {
  const mention = contents.filter((insert) => typeof insert === 'object' && 'userId' in insert)
  return { content: contents.map(toStored).join('').trim(), mention: mention.map(({ userId, userName }) => ({ userId, userName })) }
}

/** Converts a stored text to the content of an input. */
export function param2delta({ content = '', mention = [] }: { content?: string; mention?: Mention[] }): Contents {
  return splitContent(content, mention).map((tag) => {
    if (tag.tag === 'user') return { userId: tag.userId, userName: tag.userName }
    return tag.tag === 'emoji' ? { emoji: tag.name } : tag.content
  })
}

/** Returns the length that counts for the limits of texts: 1 for each of the app's own emoji, and "@" and the name for a mention. */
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
