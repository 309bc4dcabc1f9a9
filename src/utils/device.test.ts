import { expect, test } from 'vitest'
import { compareVer } from './device'

test.each([
  ['2.10.0', '2.9.9', true],
  ['2.9.9', '2.10.0', false],
  ['3', '2.9', true],
  ['2.8.8', '2.8.8', false],
  ['2.8.0', '2.8', false],
  ['2.8.0.1', '2.8', true],
])('version %s is later than %s: %s', (candidate, reference, isLater) => {
  expect(compareVer(candidate, reference)).toBe(isLater)
})
