import { at, between, both, box, circle, darker, ellipse, faint, glow, lighter, mix, path, stroke, times, type Random } from './shapes.ts'
import type { Tone } from './tones.ts'
import { ball, bowl, mouse, yarn } from './toys.ts'

const print = (colour: string, size = 1) =>
  at(0, 0, ellipse(0, 10, 18, 14, colour) + both(ellipse(-19, -8, 7, 9, colour) + ellipse(-7, -18, 7, 9, colour)), { size })

/** The things that the still lifes below can show. The centre of each drawing is at about (0, 0). */
export const items = {
  sack: (tone: Tone) =>
    path('M-80-120H80L90 120Q0 134-90 120Z', tone.accent) +
    path('M-80-120H80L76-90H-76Z', darker(tone.accent, 0.15)) +
    circle(0, 10, 52, '#fffaf2') +
    at(0, 8, print(tone.accent, 1.5)) +
    box(-44, 80, 88, 14, lighter(tone.accent, 0.5), 7),
  kibble: (tone: Tone) => bowl(0, 40, tone.cloth),
  can: (tone: Tone) =>
    box(-60, -46, 120, 96, tone.cloth, 10) +
    ellipse(0, -46, 60, 20, '#dfe5e8') +
    ellipse(0, -46, 46, 13, '#c78f62') +
    box(-60, -12, 120, 36, '#fffaf2') +
    at(0, 6, print(tone.accent, 0.7)),
  bone: () => stroke('M-54 0H54', '#f9ecd2', 34) + both(circle(-62, -16, 24, '#f9ecd2') + circle(-62, 16, 24, '#f9ecd2')),
  ball: (tone: Tone) => ball(0, 0, 58, tone.accent),
  mouse: () => at(0, 20, mouse(0, 0, '#8f9db4'), { size: 1.5 }),
  yarn: (tone: Tone) => yarn(-30, 0, 56, tone.leaf),
  wand: (tone: Tone) =>
    stroke('M-90 90L50-60', '#c79a66', 11) +
    stroke('M50-60Q100-100 84-30', '#6b5148', 4) +
    times(4, (index) => at(84, -30, ellipse(0, 28, 10, 32, index % 2 ? tone.accent : tone.cloth), { turn: -40 + index * 26 })),
  comb: (tone: Tone) =>
    box(-100, -30, 200, 30, tone.accent, 12) + times(17, (index) => stroke(`M${-90 + index * 11} 0V44`, darker(tone.accent, 0.2), 5)),
  scissors: () =>
    stroke('M-14 90L40-90M14 90L-40-90', '#b9c4cc', 15) +
    both(circle(-30, 84, 27, 'none', 'stroke="#e4776b" stroke-width="13"')) +
    circle(0, 36, 7, '#7d8a94'),
  shampoo: (tone: Tone) =>
    box(-44, -60, 88, 160, tone.cloth, 20) +
    box(-18, -86, 36, 30, '#fffaf2', 5) +
    stroke('M0-90V-106H-36', '#fffaf2', 12) +
    circle(0, 20, 28, '#fffaf2') +
    at(0, 18, print(tone.cloth, 0.8)),
  towel: (tone: Tone) => times(3, (index) => box(-96, -40 + index * 34, 192, 36, index % 2 ? '#fffaf2' : lighter(tone.leaf, 0.3), 17)),
  booklet: () =>
    box(-76, -104, 152, 208, '#6fa59a', 10) +
    box(-76, -104, 22, 208, '#5a8d83', 6) +
    circle(12, -30, 36, '#fffaf2') +
    box(5, -52, 14, 44, '#ef7f73', 3) +
    box(-10, -37, 44, 14, '#ef7f73', 3) +
    box(-26, 34, 76, 10, '#fffaf2', 5) +
    box(-26, 56, 52, 10, '#fffaf2', 5),
  syringe: () =>
    at(
      0,
      0,
      box(-17, -70, 34, 120, '#eaf4f7', 5) +
        box(-17, -10, 34, 60, '#8fd0c4', 5) +
        stroke('M0-70V-116', '#b9c4cc', 5) +
        box(-30, 50, 60, 12, '#8fa6b4', 5) +
        stroke('M0 60V96', '#8fa6b4', 12) +
        box(-20, 92, 40, 10, '#8fa6b4', 5) +
        times(5, (index) => stroke(`M-17 ${-50 + index * 20}H-4`, '#7d98a4', 3)),
      { turn: 40 },
    ),
  pills: (tone: Tone) =>
    box(-40, -56, 80, 120, '#f2a65a', 12) +
    box(-46, -76, 92, 32, '#fffaf2', 8) +
    box(-40, -14, 80, 46, '#fffaf2') +
    at(0, 10, print(tone.leaf, 0.8)) +
    at(84, 50, box(-20, -9, 40, 18, '#ef8a7d', 9) + box(0, -9, 20, 18, '#fffaf2', 9), { turn: 30 }),
  kit: () =>
    box(-100, -60, 200, 130, '#e4645a', 18) +
    stroke('M-40-62C-40-100 40-100 40-62', '#b8453e', 14) +
    circle(0, 4, 40, '#fffaf2') +
    box(-8, -20, 16, 48, '#e4645a', 3) +
    box(-24, -4, 48, 16, '#e4645a', 3),
  thermometer: () =>
    at(
      0,
      0,
      box(-11, -100, 22, 170, '#fffaf2', 11) +
        box(-4, -40, 8, 120, '#e4645a', 4) +
        circle(0, 80, 21, '#e4645a') +
        times(6, (index) => stroke(`M4 ${-80 + index * 22}H11`, '#7d98a4', 3)),
      { turn: -24 },
    ),
  leash: (tone: Tone) =>
    stroke('M-90-40C-20-110 80-90 60-20S-80 40-40 90S80 90 96 50', tone.accent, 15) +
    circle(-92, -36, 15, 'none', 'stroke="#c9b27a" stroke-width="8"'),
  collar: (tone: Tone) =>
    ellipse(0, 0, 76, 58, 'none', `stroke="${tone.cloth}" stroke-width="20"`) +
    circle(0, 70, 20, '#f7c948') +
    at(0, 70, print('#c98a2c', 0.5)) +
    box(-18, -72, 36, 28, '#c3ccd4', 6),
  carrier: (tone: Tone) =>
    box(-104, -64, 208, 140, tone.cloth, 24) +
    stroke('M-44-66C-44-106 44-106 44-66', darker(tone.cloth, 0.25), 15) +
    box(-70, -34, 140, 84, '#5f6f86', 14) +
    times(5, (index) => stroke(`M${-56 + index * 28}-34V50`, '#dfe5e8', 6)),
  litter: (tone: Tone) =>
    path('M-120-30H120L98 70H-98Z', tone.cloth) +
    ellipse(0, -30, 120, 30, '#efe2c8') +
    faint(
      times(18, (index) => circle(-90 + (index % 9) * 22, -36 + Math.floor(index / 9) * 14, 5, '#b9a27c')),
      0.8,
    ) +
    at(64, -50, stroke('M0 0L40-70', tone.accent, 13) + path('M-30-4Q0-20 16 10L-6 40Q-40 30-30-4Z', tone.accent)),
  carrot: () =>
    at(
      0,
      0,
      path('M-26-60Q0-76 26-60L4 96Q0 102-4 96Z', '#f08c3e') +
        stroke('M-16-20H0M2 10H14M-10 36H0', '#cf6c24', 5) +
        times(4, (index) =>
          at(0, -62, path('M0 0C-14-24-10-50 0-60C10-50 14-24 0 0Z', index % 2 ? '#6f9f5c' : '#86b76a'), { turn: -45 + index * 30 }),
        ),
      { turn: 34 },
    ),
  pumpkin: () => both(ellipse(-44, 8, 44, 54, '#e98f3f')) + ellipse(0, 8, 44, 58, '#f2a552') + stroke('M0-46Q4-70 22-76', '#6f8f52', 13),
  chicken: () =>
    at(
      0,
      0,
      path('M-70 20C-90-50-20-90 40-60C80-30 60 40 10 54C-30 60-60 50-70 20Z', '#e9b184') +
        path('M-50 4C-50-40 0-64 36-44', 'none', 'stroke="#f6d3b0" stroke-width="12" stroke-linecap="round"') +
        stroke('M46 30L92 70', '#fffaf2', 17) +
        circle(96, 62, 13, '#fffaf2') +
        circle(88, 78, 13, '#fffaf2'),
    ),
  egg: () => ellipse(0, 6, 84, 70, '#fffdf6') + circle(6, 2, 34, '#fbc444') + circle(-4, -8, 9, '#ffe59a'),
  toothbrush: (tone: Tone) =>
    at(
      0,
      0,
      box(-11, -100, 22, 200, tone.accent, 11) +
        box(-34, -98, 28, 56, '#fffaf2', 5) +
        times(4, (index) => stroke(`M-34 ${-90 + index * 14}H-8`, '#cfe0e6', 4)),
      { turn: 50 },
    ),
  notebook: (tone: Tone) =>
    box(-84, -100, 168, 200, '#fffaf2', 10) +
    box(-84, -100, 26, 200, tone.accent, 8) +
    times(6, (index) => stroke(`M-36 ${-64 + index * 28}H${[56, 30, 60, 44, 58, 10][index]}`, index === 2 ? tone.accent : '#d7ccc0', 7)) +
    at(50, 60, print(tone.cloth, 1)),
  pencil: () =>
    at(
      0,
      0,
      box(-10, -86, 20, 150, '#f2b63c') +
        path('M-10 64H10L0 96Z', '#f6dcb6') +
        path('M-4 84H4L0 96Z', '#4b3640') +
        box(-10, -104, 20, 22, '#ef8a7d', 5),
      { turn: 40 },
    ),
  lily: () =>
    stroke('M0 100V0', '#5f9a62', 10) +
    times(6, (index) =>
      at(0, -10, path('M0 0C-26-30-22-80 0-96C22-80 26-30 0 0Z', index % 2 ? '#fffaf4' : '#fbe6ea') + stroke('M0-8V-60', '#f3b0bc', 4), {
        turn: index * 60,
      }),
    ) +
    times(3, (index) => at(0, -10, stroke('M0 0V-36', '#c9a23c', 4) + ellipse(0, -40, 5, 8, '#d98032'), { turn: -40 + index * 40 })),
  chocolate: () =>
    box(-74, -60, 148, 120, '#7a4b3a', 8) +
    times(8, (index) => box(-66 + (index % 4) * 34, -52 + Math.floor(index / 4) * 54, 30, 48, '#8f5c48', 5)) +
    path('M-82 10H82V70H-82Z', '#e4776b') +
    path('M-82 10L-66-2L-50 10L-34-2L-18 10L-2-2L14 10L30-2L46 10L62-2L82 10Z', '#dfe5e8'),
  hay: () =>
    times(18, (index) => at(0, 20, stroke(`M0 70Q${index % 2 ? 9 : -9}-30 0-${96 + ((index * 7) % 5) * 6}`, index % 3 ? '#c9b45c' : '#9fb05a', 7), { turn: -25.5 + index * 3 })) +
    box(-24, 12, 48, 18, '#c79a66', 8),
  scale: (tone: Tone) =>
    box(-96, -80, 192, 160, '#fffaf2', 26) +
    box(-76, -60, 152, 96, lighter(tone.cloth, 0.4), 16) +
    box(-44, 46, 88, 24, '#5f6f86', 6) +
    stroke('M-24 58H-6M6 58H24', '#9fe0c8', 6),
  bed: (tone: Tone) =>
    ellipse(0, 10, 116, 82, tone.cloth) + ellipse(0, 4, 82, 52, lighter(tone.cloth, 0.45)) + at(0, 2, print(tone.cloth, 1.2)),
  bottle: () =>
    box(-36, -40, 72, 136, '#a9d8e6', 18) +
    box(-36, 20, 72, 76, '#7fc0d6', 18) +
    box(-22, -66, 44, 30, '#fffaf2', 6) +
    at(0, -70, path('M-44 0H44Q40-34 0-34Q-40-34-44 0Z', '#ef8a7d')),
}

type Item = keyof typeof items

/** The items in each still life. */
export const stills = {
  kibble: ['sack', 'kibble', 'can', 'bone'],
  fresh: ['chicken', 'pumpkin', 'carrot', 'egg', 'kibble'],
  toys: ['ball', 'mouse', 'wand', 'yarn', 'bone'],
  grooming: ['comb', 'scissors', 'shampoo', 'towel'],
  vaccine: ['booklet', 'syringe', 'notebook'],
  medicine: ['pills', 'thermometer', 'kit', 'bottle'],
  firstaid: ['kit', 'thermometer', 'towel', 'scissors'],
  walking: ['leash', 'bottle', 'collar', 'ball'],
  travel: ['carrier', 'bottle', 'can', 'towel', 'collar'],
  litter: ['litter', 'sack', 'towel'],
  teeth: ['toothbrush', 'bone', 'notebook', 'bottle'],
  danger: ['chocolate', 'lily', 'pills'],
  hay: ['hay', 'carrot', 'bottle', 'kibble'],
  weight: ['scale', 'notebook', 'pencil', 'kibble'],
  newborn: ['bottle', 'towel', 'scale', 'bed'],
  arrival: ['bed', 'kibble', 'litter', 'carrier', 'mouse'],
  diary: ['notebook', 'pencil', 'collar', 'bone'],
} satisfies Record<string, Item[]>

const sets: Partial<Record<string, Item[]>> = stills

/** Draws a still life: items on a cloth. */
export function still(name: string, w: number, h: number, tone: Tone, random: Random): string {
  const chosen = sets[name] ?? []
  const places = [
    [0.27, 0.28],
    [0.73, 0.32],
    [0.3, 0.74],
    [0.74, 0.76],
    [0.51, 0.52],
  ] as const
  const size = Math.min(w, h) / 500
  const ground = lighter(mix(tone.cloth, tone.wall, 0.3), 0.4)
  return (
    box(0, 0, w, h, ground) +
    faint(
      times(14, (index) => stroke(`M${-h + index * w * 0.16} ${h}L${index * w * 0.16} 0`, '#fffaf2', 22)),
      0.16,
    ) +
    glow(w * 0.3, h * 0.1, w * 0.8, '#ffffff', 0.4) +
    times(9, () => at(random() * w, random() * h, print(lighter(ground, 0.5), 0.7), { turn: random() * 60 - 30 })) +
    chosen
      .map((item, index) => {
        const [x, y] =
          chosen.length === 3
            ? ((
                [
                  [0.3, 0.36],
                  [0.72, 0.32],
                  [0.52, 0.74],
                ] as const
              )[index] ?? [0.5, 0.5])
            : (places[index] ?? [0.5, 0.5])
        const shrink = chosen.length > 4 ? 0.78 : chosen.length > 3 ? 0.92 : 1.05
        return at(w * x, h * y, glow(8, 30, 130, '#4b2038', 0.22) + items[item](tone), {
          size: size * shrink,
          turn: between(random, -8, 8),
        })
      })
      .join('')
  )
}
