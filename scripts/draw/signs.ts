import { cream, paw } from './packs.ts'
import { at, box, circle, darker, fading, path, stroke, times } from './shapes.ts'
import { items } from './stills.ts'
import { tones } from './tones.ts'

/** The striped awning at the top of a shop's picture, 240 wide. */
export const awning = () => times(6, (i) => path(`M${i * 40} 0H${i * 40 + 40}V46A20 20 0 0 1 ${i * 40} 46Z`, i % 2 ? cream : '#ee8e72'))

/** Draws one of the items in `stills.ts`. */
const thing = (item: keyof typeof items, colour: string) => at(0, 0, items[item]({ ...tones[0], cloth: colour, accent: colour }), { size: 0.84 })

/** Small pictures for the mall's menu, for coupons and for the categories of topics. The centre of each drawing is at about (0, 0). */
export const signs: Partial<Record<string, [ground: string, drawing: string]>> = {
  shelf: [
    '#fbe3c0',
    box(-70, -74, 140, 148, '#c98f5c', 14) +
      times(2, (i) => box(-58, -62 + i * 66, 116, 58, '#f6dcb6', 8)) +
      box(-46, -42, 30, 38, '#7fb0a6', 6) +
      box(-8, -34, 46, 30, '#ee8e72', 6) +
      circle(-28, 46, 16, '#f0b44c') +
      box(2, 24, 40, 38, '#8aa7c7', 6),
  ],
  ticket: [
    '#f9d9d0',
    at(0, 0, path('M-80-46H80V-14A16 16 0 0 0 80 18V50H-80V18A16 16 0 0 0-80-14Z', '#e4776b') + stroke('M28-34V40', cream, 5, 'stroke-dasharray="2 13"') + at(-26, 2, paw(cream, 1.3)), { turn: -12 }),
  ],
  wheel: [
    '#f9d9d0',
    circle(0, 0, 76, '#c96557') +
      times(8, (i) => at(0, 0, path('M0 0L-26-63A68 68 0 0 1 26-63Z', i % 2 ? cream : '#f0b44c'), { turn: i * 45 })) +
      circle(0, 0, 30, '#e4776b') +
      at(0, 2, paw(cream, 0.8)),
  ],
  parcel: [
    '#e3ecda',
    box(-66, -50, 132, 116, '#d7a873', 12) +
      box(-66, -50, 132, 34, darker('#d7a873', 0.12), 12) +
      box(-17, -50, 34, 116, '#f3dcb4') +
      at(34, 36, paw('#b07a48', 0.8)),
  ],
  pin: [
    '#d9e6f0',
    path('M0 78C-34 34-56 10-56-20A56 56 0 0 1 56-20C56 10 34 34 0 78Z', '#6e8fc4') + circle(0, -20, 32, cream) + at(0, -20, paw('#f0b44c', 0.9)),
  ],
  bowl: ['#fbe3c0', thing('kibble', '#5d9c98')],
  kit: ['#f9d9d0', thing('kit', '#e4645a')],
  carrier: ['#d9e6f0', thing('carrier', '#7fb0a6')],
  ball: ['#e3ecda', thing('ball', '#f0b44c')],
}

export function sign(name: string): string {
  const [ground = '#ffffff', drawing = ''] = signs[name] ?? []
  return fading(['#fffaf2', ground], (fill) => box(0, 0, 240, 240, fill)) + at(120, 122, drawing)
}
