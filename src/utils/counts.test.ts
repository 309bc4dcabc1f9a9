import { expect, it } from 'vitest'
import { numLevel, praiseCount, tinNumfactory, toCanNumber, toFix, toLeve } from './counts'

it('each format shortens counts from its own limit on', () => {
  expect([-3, 999, 1000, 1500].map(toFix)).toEqual([0, 999, '1.0k', '1.5k'])
  expect([undefined, 0, 1000, 1001].map(praiseCount)).toEqual(['赞', '赞', 1000, '1.0k'])
  expect([1000, 1001, 10_000, 10_001, '很多'].map((count) => numLevel(count))).toEqual([1000, '1.0千', '10.0千', '1.0万', '很多'])
  expect([undefined, 1999, 2000, 9000].map(toLeve)).toEqual([1, 1, 2, 8])
})

it('never rounds a weight up', () => {
  expect([999, 1000, 1999, 1234, 2000].map(tinNumfactory(2))).toEqual(['999g', '1kg', '1.99kg', '1.23kg', '2kg'])
  expect(tinNumfactory(0)(1500)).toBe('1kg')
  expect([undefined, 999, 2999].map(toCanNumber)).toEqual([0, 0, 2])
})
