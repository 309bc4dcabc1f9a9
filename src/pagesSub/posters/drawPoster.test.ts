import { expect, it } from 'vitest'
import { cutLines } from './drawPoster'

const fits = (line: string) => line.length <= 5

it('breaks a text into lines that fit, and loses nothing but blank lines', () => {
  expect(cutLines('一二三四五六七\r\n\n下一段\n', fits)).toEqual(['一二三四五', '六七', '下一段', ''])
  expect(cutLines('一二三四五。。六', fits), 'one full stop may extend beyond the edge').toEqual(['一二三四五。', '。六'])
  expect(cutLines('', fits)).toEqual([''])
  expect(cutLines('abcd👩‍👧e', fits), 'an emoji that consists of several characters is not split').toEqual(['abcd', '👩‍👧', 'e'])
})
