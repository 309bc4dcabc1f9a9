import type { SentStar } from '../../../src/api/imStar.ts'
import { page, type Family } from '../../family.ts'
import { chatStars, chatStarsOf } from '../../records/faces.ts'
import { newId } from '../../tables.ts'

export default {
  list({ input, userId }): SentStar[] {
    const [keyword, type] = [input.text('keyword'), input.text('type')]
    const found = chatStarsOf(userId).filter((star) => ['', star.type].includes(type) && star.content.includes(keyword))
    return page(found.toReversed(), input)
  },

  add({ input, userId }): void {
    const type = input.text('type') as SentStar['type']
    const [title, coverImg, source] = ['title', 'coverImg', 'source'].map((name) => input.text(name))
    chatStars.put({ id: newId(), userId, type, title, content: input.longText('content', 'post'), coverImg, source: source ?? '', ext: input.longText('ext', 'post') })
  },

  delete({ input, userId }): void {
    for (const id of input.texts('ids')) if (chatStars.get(id)?.userId === userId) chatStars.remove(id)
  },
} satisfies Family
