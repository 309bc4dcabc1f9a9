import { expect, it } from 'vitest'
import { nextLanding } from './nextLanding'

it.each([
  [2.3, 3, 3],
  [2.3, 2, 10],
  [2.3, 1, 9],
  [7.9, 0, 8],
  [42, 2, 50],
  [0, 7, 7],
])('after %f steps, the light next reaches cell %i at step %i', (steps, index, landing) => expect(nextLanding(steps, index)).toBe(landing))
