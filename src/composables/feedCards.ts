import type { FeedCard } from '@/api/dynamic'
import { genres, praise } from '@/api/praise'
import { isSet } from '@/api/records'
import type { PageQuery } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import { vibrateShort } from '@/utils/device'
import { openLogin } from '@/utils/openLogin'

/** What every feed does with its cards: posts and articles, told apart by `group`. */

export function cardId(card: FeedCard): string {
  return card.group === 'article' ? card.articleId : card.dynamicId
}

/** The page that shows the card's item. */
export function pageOf(card: FeedCard): [route: string, query: PageQuery] {
  if (card.group === 'article') return ['pages/home/article/index', { id: card.articleId }]
  if (Number(card.type) === 3) return ['pagesSub/swiperVideo/swiperVideo', { id: card.dynamicId }]
  return ['pages/dynamicInfo/index', { busId: card.dynamicId }]
}

/** Likes the card or takes the like back. The card changes once the server has agreed. */
export async function toggleLike(card: FeedCard): Promise<void> {
  if (!useUserStore().isLogin) return openLogin()
  vibrateShort()
  const isLiked = isSet(card.isPraise)
  await praise({ id: cardId(card), genre: genres[card.group], type: isLiked ? 2 : 1 })
  card.isPraise = isLiked ? 0 : 1
  card.praiseCount += isLiked ? -1 : 1
}

const colours = ['#bdb18f', '#8fa5bb', '#9ab794', '#88b7b7', '#9abdac', '#a299be', '#bf9999', '#c8a593']

/** Fills a cover's box until the picture is there: always the same for one card. */
export function colourOf(card: FeedCard): string | undefined {
  return colours[[...cardId(card)].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % colours.length]
}
