import type { Category, DiaryRow } from '../../../src/api/diary.ts'
import { meant, page, refuse, refuseUnless, type Family, type Input } from '../../family.ts'
import { diary, diaryOf, isReadable, rowOf, type Entry } from '../../records/diary.ts'
import { pets } from '../../records/pets.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'
import { mediaOf } from '../written.ts'

const categories: readonly Category[] = ['清洁', '养育', '随手记', '大事记']
const mostPictures = 9
const mostLetters = 200

/** Handles the requests about the diaries of pets. */
export default {
  add({ input, userId }): void {
    const told = { userId, ...written(input, userId) }
    // If the first response was lost, the same entry arrives again, but it must be stored only once.
    if (!madeBefore(diaryOf(told.petId, userId), told)) diary.put({ ...told, id: newId() })
  },
  update({ input, userId }): void {
    diary.put({ ...ownEntry(input.text('id'), userId), ...written(input, userId) })
  },
  del({ input, userId }): void {
    diary.remove(ownEntry(input.text('id'), userId).id)
  },

  byPetList({ input, visitorId }): DiaryRow[] {
    const [type, tag] = [input.text('type'), input.text('tag')]
    const entries = diaryOf(input.text('petId'), visitorId).filter((entry) => (!type || entry.type === type) && (!tag || entry.tag === tag))
    return page(entries, input).map(rowOf)
  },
  /** Returns undefined if the entry doesn't exist or the visitor may not read it. */
  detail({ input, visitorId }): DiaryRow | undefined {
    const entry = diary.get(input.text('id'))
    return entry && isReadable(entry, visitorId) ? rowOf(entry) : undefined
  },
} satisfies Family

const ownEntry = (id: string, userId: string): Readonly<Entry> =>
  meant(diary.get(id) ?? refuse('该日记已被删除'), (entry) => entry.userId === userId, '只能修改自己的日记')

function written(input: Input, userId: string): Omit<Entry, 'id' | 'userId'> {
  const [petId, recordDate, content, dataExt] = [input.text('petId'), input.text('recordDate'), input.text('content'), input.text('dataExt', '{}')]
  const type = categories.find((category) => category === input.text('type')) ?? refuse('请选择记录类型')
  const [imageList, videoList] = [input.records('images').map(mediaOf), input.records('videos').map(mediaOf)]
  refuseUnless(pets.get(petId)?.userId === userId, '只能记录自己的宠物')
  refuseUnless(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(recordDate), '请选择记录时间')
  refuseUnless(content.length <= mostLetters, `描述最多${mostLetters}字`)
  refuseUnless(imageList.length <= mostPictures && videoList.length <= 1 && !(imageList.length && videoList.length), '图片或视频过多')
  return { petId, type, tag: input.text('tag'), recordDate, scope: input.text('scope') === 'private' ? 'private' : 'public', content, imageList, videoList, dataExt }
}
