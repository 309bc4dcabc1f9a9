import { expect, it } from 'vitest'
import { faceBox, fileSize, pictureBox, recordBox, voiceWidth } from './sizes'

it.each([
  { box: pictureBox, own: [80, 60], drawn: [80, 60] },
  { box: pictureBox, own: [1000, 2000], drawn: [200, 400] },
  { box: pictureBox, own: [2000, 100], drawn: [360, 110] },
  { box: pictureBox, own: [100, 50], drawn: [360, 180] },
  { box: pictureBox, own: [500, 0], drawn: [360, 360] },
  { box: recordBox, own: [300, 900], drawn: [300, 900] },
  { box: recordBox, own: [800, 600], drawn: [400, 300] },
  { box: recordBox, own: [1, 40_000_000], drawn: [1, 1200] },
  { box: faceBox, own: [200, 100], drawn: [200, 100] },
  { box: faceBox, own: [300, 600], drawn: [150, 300] },
  { box: faceBox, own: [400, 400], drawn: [300, 300] },
])('$box.name scales $own to $drawn', ({ box, own: [width, height], drawn }) => {
  expect(Object.values(box({ width, height }))).toEqual(drawn)
})

it('formats file sizes, and makes longer voice messages wider', () => {
  expect([1024, 1536, 2 ** 20, 3 * 2 ** 20].map(fileSize)).toEqual(['1024B', '1.5K', '1024K', '3M'])
  expect([0, 15, 90].map((seconds) => Math.round(voiceWidth(seconds)))).toEqual([76, 226, 376])
})
