import { expect, it } from 'vitest'
import type { ProductMedia } from '@/api/goods'
import { mediaOf } from './media'

const video = { mediaUrl: 'video', smallUrl: 'cover', type: 'video' } as ProductMedia
const picture = { mediaUrl: 'b', smallUrl: 'b-small', type: 'img' } as ProductMedia

it.each([
  ['the main picture comes first', { subimages: [video, picture] }, ['main', 'video', 'b']],
  ['unless it has its place already', { subimages: [video, { ...picture, mediaUrl: 'main' }] }, ['video', 'main']],
  ['others that are named stand in place of all', { subimages: [video], secondimage: 'a,b' }, ['a', 'b']],
  ['alone it is enough', { subimages: [], secondimage: '' }, ['main']],
])('%s', (_case, goods, shown) => {
  expect(mediaOf({ mainimage: 'main', ...goods }).map(({ mediaUrl }) => mediaUrl)).toEqual(shown)
})
