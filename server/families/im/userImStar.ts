import type { SentStar } from '../../../src/api/imStar.ts'
import { page, type Family } from '../../family.ts'
import { chatStars, chatStarsOf } from '../../records/faces.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'

export default {
  list({ input, userId }): SentStar[] {
    const [keyword, type] = [input.text('keyword'), input.text('type')]
    const found = chatStarsOf(userId).filter((star) => ['', star.type].includes(type) && star.content.includes(keyword))
    return page(found.toReversed(), input)
  },

  add({ input, userId }): void {
    const type = input.text('type') as SentStar['type']
    const [title, coverImg, source] = [input.text('title'), input.text('coverImg'), input.text('source')]
    const told = { userId, type, title, content: input.longText('content', 'post'), coverImg, source, ext: input.longText('ext', 'post') }
    if (!madeBefore(chatStars.all(), told)) chatStars.put({ ...told, id: newId() })
  },

  delete({ input, userId }): void {
    for (const id of input.texts('ids')) if (chatStars.get(id)?.userId === userId) chatStars.remove(id)
  },
} satisfies Family
