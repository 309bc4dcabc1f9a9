import { shallowRef } from 'vue'
import type { FeedCard } from '@/api/dynamic'
import { toFix } from '@/utils/counts'
import { plainText } from '@/utils/plainText'

/**
 * What FeedCard.vue shows of a card and the sizes of its parts in rem, which are known before the card is drawn.
 * A full card is one of the home feed and the community.
 */

const width = 3.35
const lineWidth = 2.87
const letterSize = 0.28
const lineHeight = 0.4
/** The foot and the gaps. */
const rest = 1.2
/** Signs at the corners of a cover need this much. */
const lowestCover = 0.64

/** How much larger the user wants texts. */
const textScale = shallowRef(1)

/** Gives the pixels of a rem, and follows the size of texts. */
export function measure(): number {
  const [rem = 50, text = 14] = [document.documentElement, document.body].map((element) => parseFloat(getComputedStyle(element).fontSize))
  textScale.value = text / rem / letterSize
  return rem
}

export function textOf(card: FeedCard, isFull = false): string {
  const text = plainText(card.content, () => '')
  return isFull ? card.title || text : text || card.title
}

/** A cover keeps its shape, but no single card fills the screen. */
export function coverHeight(card: FeedCard, isFull = false): number {
  const ratio = (card.height || 720) / (card.width || 1280)
  return Math.max(width * Math.min(ratio, isFull ? 2.5 : 1.25), lowestCover)
}

/** Up to two lines: Chinese letters fill a square, others about half of one. */
export function textHeight(card: FeedCard, isFull = false): number {
  let length = 0
  for (const letter of textOf(card, isFull)) length += letter < '\u2e80' ? 0.56 * letterSize : letterSize
  return Math.min(Math.ceil((length * textScale.value) / lineWidth), 2) * lineHeight * textScale.value
}

export function cardHeight(card: FeedCard): number {
  return coverHeight(card) + textHeight(card) + rest
}

export function fullCardHeight(card: FeedCard): number {
  return coverHeight(card, true) + (card.topicNames ? lineHeight * textScale.value : 0) + textHeight(card, true) + rest
}

export function likesOf({ praiseCount }: FeedCard, isFull = false): number | string {
  if (isFull) return praiseCount
  if (praiseCount >= 10_000) return `${(praiseCount / 10_000).toFixed(1)}w`
  return toFix(praiseCount) || '赞'
}
