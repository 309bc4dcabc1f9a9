import { cream, paw } from './packs.ts'
import { at, both, box, circle, darker, ellipse, fading, lighter, path, stroke, times } from './shapes.ts'

/** The radius of the avatar, whose centre is at (0, 0). The pendant around it is 240 wide and high. */
const edge = 92

const ring = (colour: string, width = 9) => circle(0, 0, edge + 1, 'none', `stroke="${colour}" stroke-width="${width}"`)
/** Places `count` drawings along the edge of the avatar, between two angles in degrees, where 0 is the top. */
const along = (count: number, from: number, to: number, draw: (index: number) => string, reach = edge + 2) =>
  times(count, (index) => `<g transform="rotate(${Math.round(from + ((to - from) * index) / Math.max(count - 1, 1))}) translate(0 ${-reach})">${draw(index)}</g>`)
const around = (count: number, draw: (index: number) => string, reach?: number) => along(count, 0, 360 - 360 / count, draw, reach)

const blossom = (colour: string, heart: string, size = 1) =>
  at(0, 0, times(5, (index) => `<g transform="rotate(${index * 72})">${ellipse(0, -9, 7, 9, colour)}</g>`) + circle(0, 0, 5, heart), { size })
const leaf = (colour: string) => path('M0-15Q13-2 0 15Q-13-2 0-15Z', colour) + stroke('M0-8V10', darker(colour, 0.2), 1.6)
const star = (colour: string, size = 1) => at(0, 0, path('M0-14L4-4.5L14-4L6 2.5L9 13L0 7L-9 13L-6 2.5L-14-4L-4-4.5Z', colour, `stroke="${colour}" stroke-width="3" stroke-linejoin="round"`), { size })
const flake = (size: number) =>
  at(0, 0, times(3, (index) => `<g transform="rotate(${index * 60})">${stroke('M0-13V13M-4-9L0-5L4-9M-4 9L0 5L4 9', '#ffffff', 3)}</g>`), { size })
const bow = (colour: string) => both(path('M0 0C14-20 34-18 34-2S14 18 0 0Z', colour)) + circle(0, 0, 8, darker(colour, 0.18))

/** A pair of ears at the top of the avatar. `ear` is the right ear. The left ear is its mirror image. */
const ears = (turn: number, ear: string) => both(`<g transform="rotate(${turn}) translate(0 ${-edge + 6})">${ear}</g>`)

/** The frames that users put around their avatars. The middle is left empty for the avatar. */
export const pendants = {
  cat: ears(38, path('M-28 10L0-30L28 10Z', '#f2a65a', 'stroke="#f2a65a" stroke-width="8" stroke-linejoin="round"') + path('M-13 6L0-14L13 6Z', '#f9c7a0')) + ring('#f2a65a', 8) + at(0, edge, bow('#e4776b')),
  dog: ears(56, path('M-24-6C-26-34 26-34 28-4C30 28 18 52 4 52S-22 22-24-6Z', '#a9744f')) + ring('#d9a876', 8) + at(0, edge, circle(0, 0, 15, '#fbc02d') + at(0, 1, paw('#8a5a1c', 0.4))),
  rabbit: ears(24, ellipse(0, 2, 14, 30, '#fffaf2', 'stroke="#f3c6cf" stroke-width="3"') + ellipse(0, 6, 6, 19, '#f6b7c0')) + ring('#f6cbd2', 8) + at(64, 66, blossom('#ffffff', '#f7c948', 1.2)),
  paws: ring('#ffe08a', 10) + around(8, (index) => at(0, 0, paw(index % 2 ? '#fbc02d' : '#e9a23b', 0.62))),
  spring: ring('#b7d3a0', 6) + around(14, (index) => (index % 2 ? leaf('#8bb87a') : blossom('#f7b3c2', '#f7d774', 1.15))),
  summer: ring('#8fd0e3', 8) + along(7, 130, 230, (index) => circle(0, 0, [13, 9, 15, 10, 14, 9, 12][index] ?? 10, index % 2 ? '#c9ecf5' : '#7fc0d6')) + at(58, -74, times(10, (index) => `<g transform="rotate(${index * 36})">${box(-3, -30, 6, 12, '#f7c948', 3)}</g>`) + circle(0, 0, 15, '#fbc02d')),
  autumn: ring('#d99a5b', 6) + around(16, (index) => `<g transform="rotate(${index % 2 ? 24 : -24})">${leaf(['#e0805c', '#f0b44c', '#c9675a', '#d99a5b'][index % 4] ?? '#e0805c')}</g>`),
  winter: ring('#a9cbe6', 14) + around(9, (index) => flake(index % 2 ? 0.7 : 1)),
  birthday: ring('#f3a0b4', 8) + at(46, -86, path('M-26 20L4-34L28 16Q0 30-26 20Z', '#6e8fc4') + stroke('M-16 4Q4 12 20 0M-8-10Q4-4 12-12', '#f7d774', 5) + circle(4, -32, 8, '#f7c948'), { turn: 26 }) + along(7, 110, 250, (index) => circle(0, 0, 6, ['#f7c948', '#7fb0a6', '#6e8fc4'][index % 3] ?? '#f7c948')),
  newYear: ring('#d8473c', 10) + both(at(70, 66, stroke('M0-30V-18', '#e3b04b', 3) + ellipse(0, 0, 20, 17, '#e4574b') + box(-8, -20, 16, 5, '#e3b04b', 2) + box(-8, 15, 16, 5, '#e3b04b', 2) + stroke('M0 20V34', '#e3b04b', 3))) + at(0, -edge, circle(0, 0, 17, '#f4c95d') + at(0, 1, paw('#d8473c', 0.46))),
  moon: ring('#5f6ba8', 10) + at(-62, -66, path('M10-26A28 28 0 1 0 26 12A23 23 0 0 1 10-26Z', '#f7d774')) + along(6, 20, 200, (index) => star('#f7d774', index % 2 ? 0.5 : 0.8)),
  santa: ring('#7da67a', 8) + at(36, -82, path('M-50 18C-40-30 10-46 48-8Q30-12 34 18Z', '#d9483b') + box(-58, 10, 104, 19, cream, 9) + circle(50, -4, 11, cream), { turn: 20 }) + along(5, 130, 230, (index) => circle(0, 0, 7, index % 2 ? '#d9483b' : '#f7c948')),
  laurel: fading(['#f7d774', '#e0a13d'], (fill) => both(along(9, 28, 168, () => `<g transform="rotate(52)">${leaf('#eeb83f')}</g>`)) + circle(0, 0, edge, 'none', `stroke="${fill}" stroke-width="5"`)) + at(0, edge, star('#fbc02d', 1.2)),
  crown: ring('#f0b44c', 8) + at(0, -edge - 6, path('M-40 16L-46-18L-20-2L0-30L20-2L46-18L40 16Z', '#fbc02d', 'stroke="#fbc02d" stroke-width="5" stroke-linejoin="round"') + circle(0, 4, 6, '#e4574b') + both(circle(22, 6, 5, '#5f8fb4'))),
  stars: ring(lighter('#8d7fc0', 0.2), 8) + around(10, (index) => star(index % 2 ? '#f7c948' : '#cfc4ee', index % 2 ? 1 : 0.7)),
}
