import { shallowRef } from 'vue'
import type { FeedCard } from '@/api/dynamic'
import { toFix } from '@/utils/counts'
import { plainText } from '@/utils/plainText'

/**
 * Calculates the texts and the heights of a `FeedCard` before the card is rendered. All lengths are in rem. "Full" cards (`isFull`) can
 * have higher covers and show topics.
 */

const width = 3.35
const lineWidth = 2.87
const letterSize = 0.28
const lineHeight = 0.4
/** The height of the footer and all gaps. */
const rest = 1.2
/** The minimum height of a cover, which leaves enough space for a badge. */
const lowestCover = 0.64

/** The factor by which the user has enlarged the texts. */
const textScale = shallowRef(1)

/** Returns the size of a rem in pixels, and updates `textScale`. */
export function measure(): number {
  const [rem = 50, text = 14] = [document.documentElement, document.body].map((element) => parseFloat(getComputedStyle(element).fontSize))
  textScale.value = text / rem / letterSize
  return rem
}

export function textOf(card: FeedCard, isFull = false): string {
  const text = plainText(card.content, () => '')
  return isFull ? card.title || text : text || card.title
}

/** Returns the height of a cover. It depends on the picture's aspect ratio, but has a minimum and a maximum. */
export function coverHeight(card: FeedCard, isFull = false): number {
  const ratio = (card.height || 720) / (card.width || 1280)
  return Math.max(width * Math.min(ratio, isFull ? 2.5 : 1.25), lowestCover)
}

/** Estimates the height of the text, which is cut after two lines. A Chinese character is as wide as it is high, others about half as wide. */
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
