import { expect, it } from 'vitest'
import { splitContent } from '@/utils/emoji'
import { foldContent } from './foldContent'

const mention = [{ userId: '7', userName: '玄凤小太阳' }]

it.each<[what: string, text: string, folded?: string]>([
  ['three full lines stand', '字'.repeat(48)],
  ['one letter more folds them', '字'.repeat(49), `${'字'.repeat(48)}...`],
  ['empty lines count for nothing', '上\n\n\n\n下'],
  ['short lines fold after the third', '一\n二\n三\n四', '一\n二\n三...'],
  ['a full line ends once, and empty ones fold nothing away', `${'字'.repeat(16)}\n\n二\n三\n四`, `${'字'.repeat(16)}\n\n二\n三...`],
  ['a picture is one letter, a mention its name with the sign', `<e>微笑</e><u>玄凤小太阳</u>${'字'.repeat(42)}`, `[微笑]@玄凤小太阳${'字'.repeat(41)}...`],
  ['a cut name still leads to its person', `${'字'.repeat(45)}<u>玄凤小太阳</u>`, `${'字'.repeat(45)}@玄凤...`],
  ['an emoji of several signs stays whole', `${'字'.repeat(47)}👩‍👧👩‍👧`, `${'字'.repeat(47)}👩‍👧...`],
])('%s', (_what, text, folded) => {
  const tags = foldContent(splitContent(text, mention), { lineSize: 16, lineLimit: 3 })
  const shown = tags?.map((tag) => (tag.tag === 'emoji' ? `[${tag.name}]` : tag.tag === 'user' ? `@${tag.content}` : tag.content)).join('')
  expect(shown).toBe(folded)
  for (const tag of tags ?? []) if (tag.tag === 'user') expect(tag.userId).toBe('7')
})
