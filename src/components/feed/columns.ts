import { toRaw } from 'vue'

/** Where a card stands in a two-column feed; lengths are in rem. */
export interface Place<Card> {
  card: Card
  isRight: boolean
  top: number
  height: number
}

/**
 * Gives each card in turn to the column that has less in it, the left one when they are equal. What follows a card
 * never changes its place. Sizes never change either, so cards aren't watched for them.
 */
export function inColumns<Card>(cards: readonly Card[], heightOf: (card: Card) => number, weightOf = heightOf) {
  const left = { height: 0, weight: 0 }
  const right = { height: 0, weight: 0 }
  const places = cards.map((card): Place<Card> => {
    const column = right.weight >= left.weight ? left : right
    const place = { card, isRight: column === right, top: column.height, height: heightOf(toRaw(card)) }
    column.height += place.height
    column.weight += weightOf(toRaw(card))
    return place
  })
  return { places, height: Math.max(left.height, right.height) }
}

/** The cards of the left and of the right column, for lists that the browser lays out. */
export function splitInColumns<Card>(cards: readonly Card[], heightOf: (card: Card) => number): [Card[], Card[]] {
  const { places } = inColumns(cards, heightOf)
  const column = (isRight: boolean) => places.filter((place) => place.isRight === isRight).map(({ card }) => card)
  return [column(false), column(true)]
}
