import type { FeedCard } from '@/api/dynamic'
import { plainText } from '@/utils/plainText'

/** The sizes of a card's parts in rem, as FeedCard.vue draws them. They are known before the card is drawn. */
const width = 3.42
const lineHeight = 0.4
const lineWidth = 3.06
const letterSize = 0.28
/** The line below the text and the gaps. */
const rest = 1.12

export function textOf(card: FeedCard): string {
  return card.title || plainText(card.content, () => '')
}

/** A cover keeps its shape. A very long one is cut, so that a single card can't fill the screen. */
export function coverHeight(card: FeedCard): number {
  return width * Math.min((Number(card.height) || 720) / (Number(card.width) || 1280), 2.5)
}

/** Up to two lines: Chinese letters fill a square, others about half of one. */
export function textHeight(card: FeedCard): number {
  let length = 0
  for (const letter of textOf(card)) length += letter < '\u2e80' ? 0.56 * letterSize : letterSize
  return Math.min(Math.ceil(length / lineWidth), 2) * lineHeight
}

export function heightOf(card: FeedCard): number {
  return coverHeight(card) + (card.topicNames ? lineHeight : 0) + textHeight(card) + rest
}
