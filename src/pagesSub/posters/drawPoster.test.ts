import { expect, it } from 'vitest'
import { cutLines } from './drawPoster'

const fits = (line: string) => line.length <= 5

it('shows all of a text, in lines that fit', () => {
  expect(cutLines('一二三四五六七\r\n\n下一段\n', fits)).toEqual(['一二三四五', '六七', '下一段', ''])
  expect(cutLines('一二三四五。。六', fits), 'a full stop stays with its words').toEqual(['一二三四五。', '。六'])
  expect(cutLines('', fits)).toEqual([''])
  expect(cutLines('abcd👩‍👧e', fits), 'an emoji of several signs stays whole').toEqual(['abcd', '👩‍👧', 'e'])
})
