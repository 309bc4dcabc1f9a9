import { expect, test } from 'vitest'
import { wordsOf } from './letters'

test('keeps punctuation marks together with their word', () => {
  expect(wordsOf('需要去医院吗？')).toEqual(['需要', '去', '医院', '吗？'])
  expect(wordsOf('只要“坐下”，3 kg')).toEqual(['只要', '“坐下”，', '3 ', 'kg'])
  expect(wordsOf('')).toEqual([])
})
