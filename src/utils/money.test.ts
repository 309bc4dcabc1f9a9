import { expect, test } from 'vitest'
import { typedYuan } from './money'

test.each([
  ['6。5元', '6.5'],
  ['12.', '12.'],
  ['1.239', '1.23'],
  ['1.2.3', '1.2'],
  ['-8', '8'],
  ['.', ''],
  ['.80', '.80'],
  ['7,5', '7.5'],
  ['1,234.5', '1234.5'],
])('reads "%s" as "%s"', (typed, amount) => {
  expect(typedYuan(typed)).toBe(amount)
})
