import type { Product, ProductMedia } from '@/api/goods'

export type GoodsMedia = Pick<ProductMedia, 'mediaUrl' | 'smallUrl' | 'type'>

/**
 * Returns the pictures and videos for the top of the page. If `secondimage` is set, only its pictures are shown there. Otherwise, the main
 * picture and everything in `subimages` are shown.
 */
export function mediaOf({ mainimage, secondimage, subimages }: Pick<Product, 'mainimage' | 'secondimage' | 'subimages'>): GoodsMedia[] {
  if (secondimage) return secondimage.split(',').map(pictureOf)
  return subimages.some(({ mediaUrl }) => mediaUrl === mainimage) ? subimages : [pictureOf(mainimage), ...subimages]
}

export const pictureOf = (address: string): GoodsMedia => ({ mediaUrl: address, smallUrl: address, type: 'img' })
