import { expect, it } from 'vitest'
import { restore, short } from './guid'

const id = '0123456789abcdef0123456789abcdef'

it('shortens an id to 22 characters and converts it back', () => {
  expect(short(id)).toBe('018qLdYQlDxm4ZHMU9gytl')
  expect(short(id.toUpperCase())).toBe(short(id))
  expect(short('f'.repeat(32))).toBe('3' + '-'.repeat(21))
  for (const each of [id, '0'.repeat(32), 'f'.repeat(32)]) expect(restore(short(each))).toBe(each)
})

it('throws for an invalid id', () => {
  expect(() => short(id + '0')).toThrow('guid格式异常')
  for (const text of ['', '0'.repeat(21), '0'.repeat(21) + '%']) expect(() => restore(text)).toThrow('short-guid格式异常')
})
