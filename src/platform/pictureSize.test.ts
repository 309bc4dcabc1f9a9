import { expect, test } from 'vitest'
import { wishedSize, type SizeWish } from './pictureSize'

test.each<[SizeWish, string]>([
  [{}, '4000x3000'],
  [{ width: '40%', height: '40%' }, '1600x1200'],
  [{ width: 300, height: 225 }, '300x225'],
  [{ width: '400px', height: 'auto' }, '400x300'],
  [{ height: 300 }, '400x300'],
  [{ longestSide: 2000 }, '2000x1500'],
  [{ longestSide: 9000 }, '4000x3000'],
  [{ width: '0.001%' }, '1x1'],
])('with %o, a picture of 4000x3000 becomes %s', (wish, size) => {
  const { width, height } = wishedSize({ width: 4000, height: 3000 }, wish)
  expect(`${width}x${height}`).toBe(size)
})
