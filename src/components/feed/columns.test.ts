import { expect, it } from 'vitest'
import { inColumns } from './columns'

const sides = (cards: number[], weightOf?: (card: number) => number) =>
  inColumns(cards, (card) => card, weightOf)
    .places.map(({ isRight }) => (isRight ? 'R' : 'L'))
    .join('')

it('adds a card to the column with the lower weight, or to the left one if both are equal', () => {
  expect(sides([125, 56.25, 56.25, 56.25, 60])).toBe('LRRRL')
  expect(sides([50, 50, 50])).toBe('LRL')
  expect(sides([9, 1, 1], () => 1)).toBe('LRL')
})

it('places cards without gaps, and does not move them when more are added', () => {
  const few = inColumns([3, 2, 2, 5], (card) => card)
  expect(few.places.map(({ top }) => top)).toEqual([0, 0, 2, 3])
  expect(few.height).toBe(8)
  expect(inColumns([3, 2, 2, 5, 1, 7], (card) => card).places.slice(0, 4)).toEqual(few.places)
})
