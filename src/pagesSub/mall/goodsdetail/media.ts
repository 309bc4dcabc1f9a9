import type { Product, ProductMedia } from '@/api/goods'

export type GoodsMedia = Pick<ProductMedia, 'mediaUrl' | 'smallUrl' | 'type'>

/** What the head of the page shows, the main picture always among it unless the shop has named others in its place. */
export function mediaOf({ mainimage, secondimage, subimages }: Pick<Product, 'mainimage' | 'secondimage' | 'subimages'>): GoodsMedia[] {
  if (secondimage) return secondimage.split(',').map(pictureOf)
  return subimages.some(({ mediaUrl }) => mediaUrl === mainimage) ? subimages : [pictureOf(mainimage), ...subimages]
}

export const pictureOf = (address: string): GoodsMedia => ({ mediaUrl: address, smallUrl: address, type: 'img' })
