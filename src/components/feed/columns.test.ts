import { expect, it } from 'vitest'
import { inColumns } from './columns'

const sides = (cards: number[], weightOf?: (card: number) => number) =>
  inColumns(cards, (card) => card, weightOf)
    .places.map(({ isRight }) => (isRight ? 'R' : 'L'))
    .join('')

it('gives each card to the column with less in it, the left one when they are equal', () => {
  expect(sides([125, 56.25, 56.25, 56.25, 60])).toBe('LRRRL')
  expect(sides([50, 50, 50])).toBe('LRL')
  expect(sides([9, 1, 1], () => 1)).toBe('LRL')
})

it('stacks the cards of a column without a gap, and never moves one when the list grows', () => {
  const few = inColumns([3, 2, 2, 5], (card) => card)
  expect(few.places.map(({ top }) => top)).toEqual([0, 0, 2, 3])
  expect(few.height).toBe(8)
  expect(inColumns([3, 2, 2, 5, 1, 7], (card) => card).places.slice(0, 4)).toEqual(few.places)
})
