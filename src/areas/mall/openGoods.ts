import type { ProductCard } from '@/api/goods'
import { openPage } from '@/platform/pageStack'

export const goodsPage = 'pagesSub/mall/goodsdetail/goodsdetail'

/** Opens the page of some goods. The page shows the data of their card until everything has loaded. */
export function openGoods(card: ProductCard): void {
  openPage(goodsPage, { goodId: card.id })?.emit('card', card)
}
