import { expect, test } from 'vitest'
import { wordsOf } from './letters'

test('a line may end after a word, but neither before the sign that closes it nor after one that opens the next', () => {
  expect(wordsOf('需要去医院吗？')).toEqual(['需要', '去', '医院', '吗？'])
  expect(wordsOf('只要“坐下”，3 kg')).toEqual(['只要', '“坐下”，', '3 ', 'kg'])
  expect(wordsOf('')).toEqual([])
})
