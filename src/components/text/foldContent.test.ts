import { expect, it } from 'vitest'
import { splitContent } from '@/utils/emoji'
import { foldContent } from './foldContent'

const mention = [{ userId: '7', userName: '玄凤小太阳' }]

it.each<[what: string, text: string, folded?: string]>([
  ['three full lines are not folded', '字'.repeat(48)],
  ['one character more than three full lines folds the text', '字'.repeat(49), `${'字'.repeat(48)}...`],
  ['empty lines do not count', '上\n\n\n\n下'],
  ['short lines are folded after the third', '一\n二\n三\n四', '一\n二\n三...'],
  ['the break after a full line does not count as a line', `${'字'.repeat(16)}\n\n二\n三\n四`, `${'字'.repeat(16)}\n\n二\n三...`],
  ['an emoji counts as one character, a mention as its name and the @', `<e>微笑</e><u>玄凤小太阳</u>${'字'.repeat(42)}`, `[微笑]@玄凤小太阳${'字'.repeat(41)}...`],
  ['a shortened mention keeps the id of its user', `${'字'.repeat(45)}<u>玄凤小太阳</u>`, `${'字'.repeat(45)}@玄凤...`],
  ['an emoji of several code points is not split', `${'字'.repeat(47)}👩‍👧👩‍👧`, `${'字'.repeat(47)}👩‍👧...`],
])('%s', (_what, text, folded) => {
  const tags = foldContent(splitContent(text, mention), { lineSize: 16, lineLimit: 3 })
  const shown = tags?.map((tag) => (tag.tag === 'emoji' ? `[${tag.name}]` : tag.tag === 'user' ? `@${tag.content}` : tag.content)).join('')
  expect(shown).toBe(folded)
  for (const tag of tags ?? []) if (tag.tag === 'user') expect(tag.userId).toBe('7')
})
