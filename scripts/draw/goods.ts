import { bag, can, chew, cream, drumstick, fish, leaf, paw, steak } from './packs.ts'
import { at, both, box, circle, darker, ellipse, fading, glow, lighter, mix, path, stroke, times, within } from './shapes.ts'
import { items } from './stills.ts'
import { tones } from './tones.ts'
import { ball, bowl, mouse, yarn } from './toys.ts'

/** A product of the mall on a plain background. The name of a picture can contain a colour of `dyes`, as in "good-bed-rose". */
interface Good {
  colour: string
  ground: string
  size: number
  y?: number
  /** About half the width of the shadow, and its distance below the middle of the drawing. */
  shadow?: [number, number]
  draw: (colour: string) => string
}

export const dyes: Partial<Record<string, string>> = {
  amber: '#f0b44c',
  coral: '#ee8e72',
  rose: '#eeb3b4',
  plum: '#9d8cc7',
  blue: '#7f9fcb',
  mint: '#7fb0a6',
  leaf: '#8bb07c',
  sand: '#d3b48c',
  cocoa: '#a67c63',
  slate: '#7d8ba0',
}

const standing = { size: 1.28, shadow: [160, 172] } satisfies Partial<Good>
const cat = () =>
  ellipse(0, -34, 38, 33, '#f2a65a') +
  both(path('M-38-42L-34-78L-8-62Z', '#f2a65a') + path('M-32-50L-30-67L-16-58Z', '#f9c7a0') + circle(-14, -38, 5, '#3a2629')) +
  ellipse(0, -26, 13, 9, '#fff0d9') +
  circle(0, -30, 3.4, '#d9706a')
const wave = 'M-140 16C-96-40-44-30 0-2S96 26 140-30'
const board = `${wave}V38Q140 56 122 56H-122Q-140 56-140 38Z`
const lead = 'M-96-64C-30-150 96-120 78-26S-84 30-50 104S84 104 108 56'

const drawn: Record<string, Good> = {
  chicken: {
    colour: '#e9a23b', ground: '#f8e3bd', size: 1.24, y: -10, shadow: [190, 172],
    draw: (colour) => at(-26, -6, bag(colour, '#b07a48', drumstick())) + at(96, 130, bowl(0, 40, '#5d9c98'), { size: 0.82 }),
  },
  salmon: { ...standing, colour: '#6e8fc4', ground: '#d6e6ea', draw: (colour) => bag(colour, '#a06d4a', fish('#f08e75')) },
  beef: { ...standing, colour: '#c9675a', ground: '#f1dcd6', draw: (colour) => bag(colour, '#8a5138', steak()) },
  puppy: { ...standing, colour: '#7da67a', ground: '#e6e9d2', draw: (colour) => bag(colour, '#94643f', at(0, 0, chew('#e9cf9f', 0.72), { turn: -24 })) },
  greens: { ...standing, colour: '#c98f5c', ground: '#f3e7d3', draw: (colour) => bag(colour, '#9fa85a', leaf('#86a95c')) },
  litter: {
    colour: '#86ab86', ground: '#dfeadd', size: 1.24, shadow: [196, 172],
    draw: (colour) =>
      at(-30, 0, bag(colour, '#f3ead4', leaf(colour))) +
      at(130, 96, stroke('M0-10L34-96', '#f0b44c', 17) + path('M-46-8Q0-34 30 10L6 62Q-52 56-46-8Z', '#f0b44c') +
        times(3, (i) => stroke(`M${-26 + i * 16} ${8 + i * 3}L${-34 + i * 16} 40`, '#c98a2c', 6))),
  },
  cans: {
    colour: '#7fb0a6', ground: '#f7dcd3', size: 1.26, y: 16, shadow: [200, 104],
    draw: (colour) =>
      at(0, -76, can('#f0b44c', fish('#f08e75', 0.62))) + at(-86, 40, can('#ee8e72', drumstick(0.66))) + at(86, 46, can(colour, paw(darker(colour, 0.1), 0.9))),
  },
  dented: {
    colour: '#ee8e72', ground: '#e9e2d6', size: 2, y: 6, shadow: [90, 74],
    draw: (colour) =>
      can(colour, drumstick(0.66)) +
      path('M-78-8C-40 0-36 26-44 44C-56 46-78 36-78 30Z', darker('#f3e4cb', 0.24)) +
      stroke('M-74-4C-42 4-40 28-46 42', '#ffffff', 4, 'opacity=".7"'),
  },
  freeze: {
    colour: '#e4776b', ground: '#fbe6c4', size: 1.5, shadow: [120, 122],
    draw: (colour) => {
      const cube = (i: number) => {
        const [column, row] = [i % 8, Math.floor(i / 8)]
        const turn = `transform="rotate(${((i * 37) % 40) - 20} ${-66 + column * 20} ${-14 + row * 23})"`
        return box(-76 + column * 20 + (row % 2) * 7, -22 + row * 23, 20, 18, i % 3 ? '#e7b983' : '#d89f63', 5, turn)
      }
      return (
        box(-84, -70, 168, 190, '#fdf3e1', 28) +
        within('M-74-20H74V90Q74 110 54 110H-54Q-74 110-74 90Z', times(48, cube)) +
        box(-58, 6, 116, 76, cream, 14) +
        at(0, 42, drumstick(0.6)) +
        box(-92, -108, 184, 46, colour, 14) +
        box(-92, -82, 184, 20, darker(colour, 0.14), 8) +
        stroke('M-68-50V90', '#ffffff', 9, 'opacity=".7"')
      )
    },
  },
  bones: {
    colour: '#eecf9c', ground: '#f4dccb', size: 1.7, y: -20,
    draw: (colour) =>
      at(-10, -66, chew(colour), { turn: -14 }) + at(20, 16, chew(darker(colour, 0.08)), { turn: 12 }) + at(-14, 96, chew(lighter(colour, 0.4)), { turn: -4 }),
  },
  wand: {
    colour: '#8d7fc0', ground: '#e9e0f0', size: 1.55,
    draw: (colour) =>
      stroke('M-116 116L50-70', '#c79a66', 11) +
      stroke('M-116 116L-76 71', colour, 17) +
      stroke('M50-70Q104-112 88-22', '#6b5148', 4) +
      times(6, (i) => at(88, -24, ellipse(0, 40, 11, 44, ['#ef8a7d', '#f4cf7c', '#7fb0a6'][i % 3] ?? colour) + stroke('M0 6V70', '#ffffff', 2, 'opacity=".5"'), { turn: -46 + i * 18 })) +
      circle(88, -24, 13, '#f7c948'),
  },
  toys: {
    colour: '#ef8a7d', ground: '#f9e7c6', size: 1.36, y: 4,
    draw: (colour) => ball(-102, 36, 66, colour) + yarn(36, -48, 54, '#7fb0a6') + at(62, 92, mouse(0, 0, '#8f9db4'), { size: 1.25 }),
  },
  scratcher: {
    colour: '#d7a873', ground: '#e8dfd3', size: 1.6, y: 20, shadow: [140, 52],
    draw: (colour) =>
      path(board, colour) +
      within(board, times(40, (i) => stroke(`M${-140 + i * 7.2}-60V60`, i % 2 ? darker(colour, 0.14) : lighter(colour, 0.3), 2.6))) +
      stroke(wave, lighter(colour, 0.5), 10) +
      at(-92, -26, mouse(0, 0, '#8f9db4'), { size: 0.8, turn: 8 }),
  },
  bed: {
    colour: '#8aa7c7', ground: '#f6dfd2', size: 1.72, y: 10, shadow: [138, 66],
    draw: (colour) =>
      ellipse(0, 14, 140, 78, darker(colour, 0.12)) +
      ellipse(0, 0, 140, 80, colour) +
      ellipse(0, -8, 104, 54, darker(colour, 0.2)) +
      ellipse(0, 2, 98, 45, '#fdf3e6') +
      at(0, 4, paw('#f1d9bd', 1.3)) +
      times(9, (i) => stroke(`M${-112 + i * 28} ${i === 0 || i === 8 ? 42 : 60}v14`, darker(colour, 0.3), 4, 'opacity=".35"')),
  },
  blanket: {
    colour: '#ee8e72', ground: '#dfe7e4', size: 1.7, y: 6, shadow: [118, 66],
    draw: (colour) =>
      times(4, (i) =>
        box(-116 + i * 3, 30 - i * 32, 232 - i * 6, 38, [colour, '#fbe9d6', colour][i] ?? lighter(colour, 0.3), 19) + stroke(`M${-92 + i * 3} ${50 - i * 32}H40`, '#ffffff', 3, 'opacity=".35"')),
  },
  carrier: {
    colour: '#7fb0a6', ground: '#dce8ea', size: 1.5, y: 14, shadow: [130, 104],
    draw: (colour) =>
      stroke('M-46-92C-46-140 46-140 46-92', darker(colour, 0.35), 16) +
      box(-122, -96, 244, 200, colour, 44) +
      box(-122, 20, 244, 84, darker(colour, 0.12), 40) +
      box(-122, 20, 244, 30, darker(colour, 0.12)) +
      box(-70, -60, 140, 132, '#4f5f74', 30) +
      at(0, 74, cat()) +
      times(4, (i) => stroke(`M${-42 + i * 28}-56V68`, '#dfe5e8', 6)) +
      stroke('M-68-8H68M-68 30H68', '#dfe5e8', 6),
  },
  leash: {
    colour: '#e0805c', ground: '#e9e6d0', size: 1.55, y: -4,
    draw: (colour) =>
      stroke(lead, colour, 18) +
      stroke(lead, lighter(colour, 0.5), 3, 'stroke-dasharray="9 9"') +
      circle(-100, -52, 18, 'none', 'stroke="#c9b27a" stroke-width="9"') +
      stroke('M-108-30L-118 2', '#c9b27a', 11) +
      box(94, 22, 30, 48, '#6b5148', 9, 'transform="rotate(16 109 46)"'),
  },
  fountain: {
    colour: '#8fd0e3', ground: '#dbe9f2', size: 1.62, y: 10, shadow: [120, 92],
    draw: (colour) =>
      path('M-112-10H112L96 78Q92 92 76 92H-76Q-92 92-96 78Z', cream) +
      path('M60-10H112L96 78Q92 92 76 92H50Z', '#efe6d8') +
      ellipse(0, -10, 112, 34, '#efe6d8') +
      ellipse(0, -10, 98, 26, colour) +
      ellipse(0, -8, 72, 17, lighter(colour, 0.4)) +
      path('M-30-14C-30-60-18-78 0-78S30-60 30-14C20-4-20-4-30-14Z', colour, 'opacity=".75"') +
      ellipse(0, -78, 44, 12, cream) +
      ellipse(0, -80, 30, 7, lighter(colour, 0.4)) +
      stroke('M-14-66C-20-50-20-34-20-20M12-66C18-50 18-34 18-22', '#ffffff', 5, 'opacity=".8"') +
      circle(0, 54, 9, '#f7c948'),
  },
  slowbowl: {
    colour: '#f2c6c2', ground: '#e2e6f3', size: 1.72, y: 4, shadow: [128, 62],
    draw: (colour) => {
      const grain = (i: number) => {
        const [angle, reach] = [i * 2.399, Math.sqrt(i / 44)]
        return circle(Math.cos(angle) * reach * 92, Math.sin(angle) * reach * 46, 8, i % 3 ? '#b07a48' : '#c9965f')
      }
      return (
        ellipse(0, 14, 128, 74, darker(colour, 0.14)) +
        ellipse(0, 0, 128, 74, colour) +
        ellipse(0, 0, 106, 58, darker(colour, 0.2)) +
        times(44, grain) +
        stroke('M-70 2C-70-30-20-44 10-34M70-2C70 30 20 44-10 34M-26 4C-20-14 20-16 28 0', lighter(colour, 0.45), 15)
      )
    },
  },
  comb: {
    colour: '#7fb0a6', ground: '#f7e2e2', size: 1.55,
    draw: (colour) =>
      at(
        0,
        0,
        stroke('M0 30V138', colour, 40) +
          stroke('M-8 40V130', lighter(colour, 0.35), 9) +
          box(-86, -92, 172, 112, colour, 36) +
          box(-68, -76, 136, 80, cream, 22) +
          times(28, (i) => circle(-54 + (i % 7) * 18, -62 + Math.floor(i / 7) * 17, 4.6, '#c3ccd4')) +
          circle(0, 116, 8, darker(colour, 0.3)),
        { turn: 28 },
      ),
  },
  shampoo: {
    colour: '#f0b44c', ground: '#e3eadb', size: 1.5, y: 8, shadow: [88, 116],
    draw: (colour) =>
      stroke('M0-104V-126H-46', '#f4eadb', 15) +
      box(-22, -104, 44, 34, '#f4eadb', 6) +
      path('M-62-40Q-62-72-30-72H30Q62-72 62-40V96Q62 116 42 116H-42Q-62 116-62 96Z', colour) +
      path('M26-72H30Q62-72 62-40V96Q62 116 42 116H30Z', darker(colour, 0.1)) +
      box(-46, -26, 92, 106, cream, 16) +
      at(0, 12, leaf('#86a95c', 0.5)) +
      box(-26, 52, 52, 8, '#e6d6bc', 4) +
      stroke('M-48-40V70', lighter(colour, 0.5), 7),
  },
}

/** A product whose drawing is one of the items in `stills.ts`. */
const single = (item: keyof typeof items, colour: string, ground: string, size = 1.9): Good => ({
  colour, ground, size, draw: (dye) => items[item]({ ...tones[0], cloth: dye, accent: dye, leaf: dye }),
})

export const goods: Partial<Record<string, Good>> = {
  ...drawn,
  bottle: single('bottle', '#7fc0d6', '#f3e3d3'),
  collar: single('collar', '#8d7fc0', '#f5ead2'),
  toothbrush: single('toothbrush', '#7fb0a6', '#e4ecf3'),
  towel: single('towel', '#7da67a', '#e4ecdc'),
  scissors: single('scissors', '#e4776b', '#e6e9ef'),
  hay: single('hay', '#c9b45c', '#e8ecd5'),
  carrot: single('carrot', '#f08c3e', '#e6eed9'),
  kit: single('kit', '#e4645a', '#f2e3dd'),
  pills: single('pills', '#f2a65a', '#e3ebef'),
  scale: single('scale', '#8aa7c7', '#efe6da'),
  tray: single('litter', '#8aa7c7', '#f3e8d8'),
  mouse: single('mouse', '#8f9db4', '#f6e9cd', 1.5),
  yarn: single('yarn', '#ee8e72', '#e4ecdf', 1.4),
}

export function good(name: string, dye: string | undefined, side: number): string {
  const { colour, ground: own, size, y = 0, shadow, draw } = goods[name] ?? { colour: '', ground: '#ffffff', size: 1, draw: () => '' }
  const ground = dye ? lighter(dye, 0.72) : own
  const [middle, scale] = [side / 2, side / 640]
  const below = shadow
    ? `<g transform="translate(14 ${shadow[1] + 4}) scale(${shadow[0] * 1.35} 34)">${glow(0, 0, 1, '#4b2038', 0.45)}</g>`
    : glow(6, 22, 150, mix(ground, '#4b2038', 0.45), 0.2)
  return (
    fading([lighter(ground, 0.4), ground], (fill) => box(0, 0, side, side, fill)) +
    glow(side * 0.35, side * 0.2, side * 0.7, '#ffffff', 0.55) +
    at(middle, middle + y * scale, below + draw(dye ?? colour), { size: size * scale * 1.14 })
  )
}
