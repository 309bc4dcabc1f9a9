import { expect, it } from 'vitest'
import type { ProductMedia } from '@/api/goods'
import { mediaOf } from './media'

const video = { mediaUrl: 'video', smallUrl: 'cover', type: 'video' } as ProductMedia
const picture = { mediaUrl: 'b', smallUrl: 'b-small', type: 'img' } as ProductMedia

it.each([
  ['puts the main picture first', { subimages: [video, picture] }, ['main', 'video', 'b']],
  ['keeps the place that the shop has given the main picture', { subimages: [video, { ...picture, mediaUrl: 'main' }] }, ['video', 'main']],
  ['shows the pictures of `secondimage` in place of all others', { subimages: [video], secondimage: 'a,b' }, ['a', 'b']],
  ['shows the main picture if there are no others', { subimages: [], secondimage: '' }, ['main']],
])('%s', (_case, goods, shown) => {
  expect(mediaOf({ mainimage: 'main', ...goods }).map(({ mediaUrl }) => mediaUrl)).toEqual(shown)
})
