import type { ProductCard } from '@/api/goods'
import { openPage } from '@/platform/pageStack'

export const goodsPage = 'pagesSub/mall/goodsdetail/goodsdetail'

/** Opens the page of the goods on a card. The page shows the data of the card until the goods are loaded. */
export function openGoods(card: ProductCard): void {
  openPage(goodsPage, { goodId: card.id })?.emit('card', card)
}
