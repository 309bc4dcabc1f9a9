import type { FeedCard } from '@/api/dynamic'
import { genres, praise } from '@/api/praise'
import { isSet } from '@/api/records'
import { openPage, type PageQuery } from '@/platform/pageStack'
import { vibrateShort } from '@/utils/device'
import { useAppEvent } from './useAppEvent'
import { showLike, useLikeSync, type LikeChange } from './useLikeSync'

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

/** Opens the card's item, whose page can show at once what the card already shows. */
export function openCard(card: FeedCard): void {
  openPage(...pageOf(card))?.emit('card', card)
}

/** Likes the card or takes the like back. The card changes once the server has agreed. */
export async function toggleLike(card: FeedCard): Promise<LikeChange> {
  vibrateShort()
  const change = { id: cardId(card), genre: genres[card.group], type: isSet(card.isPraise) ? 2 : 1 } as const
  await praise(change)
  showLike(card, change.type)
  return change
}

/** For hosts whose hearts follow the likes made on other pages, and the other way round. The function likes a card. */
export function useSharedLikes(cards: () => readonly FeedCard[]): (card: FeedCard) => Promise<void> {
  const tellOthers = useLikeSync((change) => {
    const card = cards().find((each) => cardId(each) === change.id && genres[each.group] === change.genre)
    if (card) showLike(card, change.type)
  })
  return async (card) => tellOthers(await toggleLike(card))
}

/** Takes out of a feed what its author has deleted on another page. */
export function followDeletions(feed: { remove: (id: string) => void }): void {
  useAppEvent('remove_dynamic', feed.remove)
  useAppEvent('remove_article', feed.remove)
}

const colours = ['#bdb18f', '#8fa5bb', '#9ab794', '#88b7b7', '#9abdac', '#a299be', '#bf9999', '#c8a593']

/** Fills a cover's box until the picture is there: always the same for one card. */
export function colourOf(card: FeedCard): string | undefined {
  return colours[[...cardId(card)].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % colours.length]
}
