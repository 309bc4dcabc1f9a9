import type { DynamicInfo, FeedCard } from '@/api/dynamic'
import { genres } from '@/api/praise'
import { openPage, type PageQuery } from '@/platform/pageStack'
import { postPage } from '@/utils/navigation'
import { useAppEvent } from './useAppEvent'
import { useLikes } from './useLikes'

/** What every feed does with its cards: posts and articles, told apart by `group`. */

export function cardId(card: FeedCard): string {
  return card.group === 'article' ? card.articleId : card.dynamicId
}

/** The page that shows the card's item. */
export function pageOf(card: FeedCard): ReturnType<typeof postPage> | [route: 'pages/home/article/index', query: PageQuery] {
  return card.group === 'article' ? ['pages/home/article/index', { id: card.articleId }] : postPage(card.dynamicId, card.type === 3)
}

/** Opens the card's item, whose page can show at once what the card already shows. */
export function openCard(card: FeedCard, more?: PageQuery): void {
  const [route, query] = pageOf(card)
  openPage(route, { ...query, ...more })?.emit('card', card)
}

/** The card of a post that is known whole. */
export function cardOf(post: DynamicInfo): FeedCard {
  const isVideo = post.type === '3'
  const [{ width, height } = {}] = isVideo ? post.videoList : post.imageList
  const shown = { width, height, mediaCount: post.imageList.length, topicNames: post.topicList.map(({ topicName }) => topicName).join(' ') }
  return { ...post, ...shown, group: 'dynamic', type: isVideo ? 3 : 2 }
}

/** `more` joins the address of a video: whose videos follow it. */
export function openPost(post: DynamicInfo, more?: PageQuery): void {
  openCard(cardOf(post), post.type === '3' ? more : undefined)
}

/** The hearts of a feed. */
export function useCardLikes(cards: () => readonly FeedCard[], options?: { isQuiet: boolean }) {
  return useLikes(cards, (card) => ({ id: cardId(card), genre: genres[card.group] }), options)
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
