import { toRaw } from 'vue'

/** The position of a card in a feed with two columns. Lengths are in rem. */
export interface Place<Card> {
  card: Card
  isRight: boolean
  top: number
  height: number
}

/**
 * Adds the cards one after the other to the column with the lower total weight. The weight of a card is its height, unless `weightOf` is set.
 * New cards at the end don't move the earlier cards.
 */
export function inColumns<Card>(cards: readonly Card[], heightOf: (card: Card) => number, weightOf = heightOf) {
  const left = { height: 0, weight: 0 }
  const right = { height: 0, weight: 0 }
  const places = cards.map((card): Place<Card> => {
    const column = right.weight >= left.weight ? left : right
    // `toRaw` prevents Vue from tracking every field of every card.
    const place = { card, isRight: column === right, top: column.height, height: heightOf(toRaw(card)) }
    column.height += place.height
    column.weight += weightOf(toRaw(card))
    return place
  })
  return { places, height: Math.max(left.height, right.height) }
}

/** Returns the cards of the left column and those of the right column, for lists in which the browser positions the cards. */
export function splitInColumns<Card>(cards: readonly Card[], heightOf: (card: Card) => number): [Card[], Card[]] {
  const { places } = inColumns(cards, heightOf)
  const column = (isRight: boolean) => places.filter((place) => place.isRight === isRight).map(({ card }) => card)
  return [column(false), column(true)]
}
