// @vitest-environment node
import { expect, test } from 'vitest'
import { picturesOf, textOf } from './html.ts'

test('extracts the text and the pictures from HTML', () => {
  const html = '<p>猫草<b>七天</b>发芽</p><img alt="a" src="/a.webp?x=1&amp;y=2"><p>1&lt;2&nbsp;&amp; 3 < 4</p>'
  expect(textOf(html)).toBe('猫草七天发芽 1<2 & 3 < 4')
  expect(textOf(html, 4)).toBe('猫草七天')
  expect(picturesOf(html)).toEqual(['/a.webp?x=1&y=2'])
})

// A parser that searches from each "<" to the end of the text would need many seconds for each of these texts.
test.each(['<', '<a', '<img '])('parses a text full of "%s" quickly', { timeout: 3000 }, (part) => {
  const html = part.repeat(200_000 / part.length)
  expect(textOf(html)).toBe(html.trim())
  expect(picturesOf(html)).toEqual([])
})
