import { expect, it } from 'vitest'
import { getStringByte, isValidEmail, isValidPhone, isValidUrl } from './validate'

it.each([
  { check: isValidPhone, good: ['13000000000', '19999999999'], bad: ['12000000000', '1300000000', '130000000000', ' 13000000000'] },
  { check: isValidEmail, good: ['a@b.cn'], bad: ['a@b', 'a b@c.cn', 'a@@b.cn'] },
  { check: isValidUrl, good: ['a.cn', 'HTTPS://www.a-b.com/x/y?q=1#z'], bad: ['javascript:alert(1)', 'a', 'http://a b.cn', 'a.cn/x?#'] },
])('$check.name accepts valid texts only', ({ check, good, bad }) => {
  expect(good.filter((text) => !check(text))).toEqual([])
  expect(bad.filter((text) => check(text))).toEqual([])
})

it('counts a Chinese character as two', () => {
  expect(getStringByte('ab猫')).toBe(4)
  expect(getStringByte()).toBe(0)
})
