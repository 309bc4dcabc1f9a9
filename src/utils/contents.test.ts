import { expect, it } from 'vitest'
import { delta2param, getWordLength, param2delta, type Contents } from './contents'

const amy = { userId: '7', userName: 'Amy' }
const namesake = { userId: '8', userName: 'Amy' }
const odd = { userId: '9', userName: 'x&id=7<b>' }
const smile = { emoji: '微笑' }

it.each<[string, Contents, string, number]>([
  ['an empty text', [], '', 0],
  ['a text with two lines', ['早\n安'], '早\n安', 3],
  ['one emoji', [smile], '<e>微笑</e>', 1],
  ['a mention after a text', ['hi', amy], 'hi<u>Amy</u>', 6],
  ['mentions of two users with the same name', [amy, namesake, amy], '<u>Amy</u><u>Amy</u><u>Amy</u>', 12],
  ['a name that looks like markup', [odd, smile, '!'], '<u>x&id=7<b></u><e>微笑</e>!', 12],
  ['markup that the user has typed', ['[微笑] <u>Bob</u> @Amy'], '[微笑] <u>Bob</u> @Amy', 20],
])('stores and restores %s', (_what, contents, content, length) => {
  const stored = delta2param(contents)
  expect(stored.content).toBe(content)
  expect(getWordLength(contents)).toBe(length)
  expect(param2delta(stored)).toEqual(contents)
})

it('removes spaces around a stored text, but counts them in its length', () => {
  const contents = [' \n早', amy, '\n ']
  expect(delta2param(contents)).toEqual({ content: '早<u>Amy</u>', mention: [amy] })
  expect(getWordLength(contents)).toBe(9)
})
