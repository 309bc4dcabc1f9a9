import type { DynamicInfo, FeedCard } from '@/api/dynamic'
import { genres } from '@/api/praise'
import { openPage, type PageQuery } from '@/platform/pageStack'
import { postPage } from '@/utils/navigation'
import { useAppEvent } from './useAppEvent'
import { useLikes } from './useLikes'

/** Functions for the cards of a feed. A card shows a post or an article, depending on its `group`. */

export function cardId(card: FeedCard): string {
  return card.group === 'article' ? card.articleId : card.dynamicId
}

/** Returns the route and the query of the page that shows the card's post or article. */
export function pageOf(card: FeedCard): ReturnType<typeof postPage> | [route: 'pages/home/article/index', query: PageQuery] {
  return card.group === 'article' ? ['pages/home/article/index', { id: card.articleId }] : postPage(card.dynamicId, card.type === 3)
}

/** Opens the page of the card's post or article. The page also gets the card, to show its content while the rest loads. */
export function openCard(card: FeedCard, more?: PageQuery): void {
  const [route, query] = pageOf(card)
  openPage(route, { ...query, ...more })?.emit('card', card)
}

/** Makes a card from the complete record of a post. */
export function cardOf(post: DynamicInfo): FeedCard {
  const isVideo = post.type === '3'
  const [{ width, height } = {}] = isVideo ? post.videoList : post.imageList
  const shown = { width, height, mediaCount: post.imageList.length, topicNames: post.topicList.map(({ topicName }) => topicName).join(' ') }
  return { ...post, ...shown, group: 'dynamic', type: isVideo ? 3 : 2 }
}

/**
 * Opens the page of a post. `more` is only used for videos: it is added to the page's query and determines to which videos the user can
 * swipe.
 */
export function openPost(post: DynamicInfo, more?: PageQuery): void {
  openCard(cardOf(post), post.type === '3' ? more : undefined)
}

export function useCardLikes(cards: () => readonly FeedCard[], options?: { isQuiet: boolean }) {
  return useLikes(cards, (card) => ({ id: cardId(card), genre: genres[card.group] }), options)
}

/** Removes posts and articles from a list when the user deletes them, or finds that their author has deleted them. */
export function followDeletions(feed: { remove: (id: string) => void }): void {
  useAppEvent('remove_dynamic', feed.remove)
  useAppEvent('remove_article', feed.remove)
}

const colours = ['#bdb18f', '#8fa5bb', '#9ab794', '#88b7b7', '#9abdac', '#a299be', '#bf9999', '#c8a593']

/** Returns the colour that a card shows until its cover picture has loaded. */
export function colourOf(card: FeedCard): string | undefined {
  return colours[[...cardId(card)].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % colours.length]
}
