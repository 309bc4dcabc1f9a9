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
  ['1,299', '1299'],
])('reads "%s" as "%s"', (typed, amount) => {
  expect(typedYuan(typed)).toBe(amount)
})
