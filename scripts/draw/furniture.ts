import {
  at,
  between,
  both,
  box,
  circle,
  darker,
  ellipse,
  fading,
  faint,
  glow,
  lighter,
  mix,
  path,
  pickFrom,
  type Random,
  stroke,
  times,
  within,
} from './shapes.ts'
import type { Tone } from './tones.ts'

export function room(w: number, h: number, { wall, floor }: Tone, ground = 0.68): string {
  const y = h * ground
  return (
    fading([lighter(wall, 0.25), wall], (fill) => box(0, 0, w, y, fill)) +
    fading([floor, darker(floor, 0.12)], (fill) => box(0, y, w, h - y, fill)) +
    box(0, y - 16, w, 16, lighter(wall, 0.6)) +
    faint(
      times(5, (index) => stroke(`M${(index * w) / 4 - 40} ${y}L${((index - 2) * w) / 2.4 + w / 2} ${h}`, darker(floor, 0.25), 3)),
      0.35,
    )
  )
}

export function frame(x: number, y: number, width: number, height: number, tone: Tone, random: Random): string {
  const inner = pickFrom(random, [
    circle(0, height * 0.1, width * 0.24, tone.accent) + path(`M${-width} ${height / 2}Q0 0 ${width} ${height / 2}Z`, tone.leaf),
    stroke(`M0 ${height * 0.4}V${-height * 0.1}`, tone.leaf, 6) +
      both(path(`M0 ${height * 0.1}C-40 0-44-30-40-44C-14-36 0-10 0 ${height * 0.1}Z`, tone.leaf)) +
      circle(0, -height * 0.2, 18, tone.accent),
    at(0, 6, ellipse(0, 14, 24, 19, tone.accent) + both(ellipse(-24, -8, 10, 13, tone.accent) + ellipse(-9, -20, 9, 12, tone.accent))),
  ])
  return (
    box(x - width / 2 + 5, y - height / 2 + 8, width, height, '#4b2038', 6, 'opacity=".12"') +
    box(x - width / 2, y - height / 2, width, height, '#fffaf2', 6) +
    at(
      x,
      y,
      within(
        `M${-width / 2 + 14} ${-height / 2 + 14}H${width / 2 - 14}V${height / 2 - 14}H${-width / 2 + 14}Z`,
        box(-width, -height, width * 2, height * 2, mix(tone.wall, tone.cloth, 0.35)) + inner,
      ),
    )
  )
}

export function plant(x: number, y: number, size: number, tone: Tone, random: Random): string {
  const leaf = tone.leaf
  const kind = Math.floor(random() * 3)
  const leaves =
    kind === 0
      ? times(7, (index) =>
          at(
            0,
            -70,
            path('M0 0C-26-40-22-100 0-136C22-100 26-40 0 0Z', index % 2 ? leaf : darker(leaf, 0.12)) +
              stroke('M0-10V-110', lighter(leaf, 0.3), 3),
            { turn: -66 + index * 22, size: 0.86 + (index % 3) * 0.16 },
          ),
        )
      : kind === 1
        ? times(
            9,
            (index) =>
              stroke(`M0-66Q${(index - 4) * 14}-130 ${(index - 4) * 32} ${-170 + Math.abs(index - 4) * 20}`, darker(leaf, 0.1), 5) +
              circle((index - 4) * 32, -170 + Math.abs(index - 4) * 20, 24, index % 2 ? leaf : lighter(leaf, 0.16)),
          )
        : times(5, (index) =>
            stroke(
              `M${(index - 2) * 12}-60C${(index - 2) * 16}-120 ${(index - 2) * 26}-150 ${(index - 2) * 34} ${-190 + Math.abs(index - 2) * 34}`,
              index % 2 ? leaf : darker(leaf, 0.14),
              26,
            ),
          )
  return at(
    x,
    y,
    ellipse(6, -2, 62, 12, '#4b2038', 'opacity=".14"') +
      leaves +
      path('M-50-78H50L38 0H-38Z', tone.accent) +
      box(-56, -86, 112, 20, lighter(tone.accent, 0.25), 6),
    { size },
  )
}

export const lamp = (x: number, y: number, size: number, tone: Tone) =>
  at(
    x,
    y,
    glow(0, -330, 210, '#fff1b8', 0.75) +
      ellipse(0, -2, 46, 10, darker(tone.accent, 0.3)) +
      stroke('M0-4V-300', darker(tone.accent, 0.3), 9) +
      path('M-44-384H44L78-280H-78Z', lighter(tone.accent, 0.45)),
    { size },
  )

export const shelf = (x: number, y: number, width: number, tone: Tone, random: Random) => {
  const colours: [string, ...string[]] = [tone.accent, tone.cloth, tone.leaf, '#f5dfb8', '#7f8fb0']
  let place = x + 10
  let books = ''
  while (place < x + width - 60) {
    const [thick, tall] = [between(random, 18, 34), between(random, 70, 112)]
    books += at(
      place,
      y,
      box(0, -tall, thick, tall, pickFrom(random, colours), 3) + box(4, -tall + 14, thick - 8, 5, '#fff', 2, 'opacity=".5"'),
      { turn: random() > 0.88 ? 7 : 0 },
    )
    place += thick + 3
  }
  return box(x, y + 14, width, 10, '#4b2038', 2, 'opacity=".1"') + books + box(x, y, width, 16, darker(tone.floor, 0.12), 4)
}

/** A window. `view` is drawn behind the glass. */
export function pane(x: number, y: number, width: number, height: number, view: string, curtain?: string): string {
  const frameColour = '#fffaf2'
  return (
    box(x - 14, y - 14, width + 28, height + 28, frameColour, 8) +
    within(`M${x} ${y}h${width}v${height}h${-width}Z`, at(x, y, view)) +
    box(x + width / 2 - 6, y, 12, height, frameColour) +
    box(x, y + height * 0.42, width, 10, frameColour) +
    box(x - 30, y + height + 10, width + 60, 22, lighter('#e8d2b8', 0.3), 5) +
    (curtain
      ? path(
        `M${x - 50} ${y - 40}H${x + width * 0.26}C${x + width * 0.2} ${y + height * 0.5} ${x - 10} ${y + height * 0.7} ${x - 20} ${y + height + 30}H${x - 60}Z`,
        curtain,
        'opacity=".94"',
      ) +
        path(
          `M${x + width + 50} ${y - 40}H${x + width * 0.74}C${x + width * 0.8} ${y + height * 0.5} ${x + width + 10} ${y + height * 0.7} ${x + width + 20} ${y + height + 30}H${x + width + 60}Z`,
          darker(curtain, 0.06),
          'opacity=".94"',
        ) +
        faint(
          stroke(
            `M${x - 10} ${y - 30}Q${x} ${y + height * 0.5} ${x - 34} ${y + height}M${x + width + 10} ${y - 30}Q${x + width} ${y + height * 0.5} ${x + width + 34} ${y + height}`,
            darker(curtain, 0.3),
            5,
          ),
          0.25,
        ) +
        stroke(`M${x - 70} ${y - 42}H${x + width + 70}`, darker(curtain, 0.4), 9)
      : '')
  )
}

export const cushion = (x: number, y: number, colour: string, turn = 0) =>
  at(
    x,
    y,
    path('M-60-50Q0-64 60-50Q74 0 60 50Q0 64-60 50Q-74 0-60-50Z', colour) +
      faint(path('M-60 50Q0 64 60 50Q70 20 68 4Q0 40-68 4Q-70 20-60 50Z', '#4b2038'), 0.1) +
      stroke('M-24-18L24 18M24-18L-24 18', lighter(colour, 0.35), 5),
    { turn },
  )

export const rug = (x: number, y: number, rx: number, ry: number, colour: string) =>
  ellipse(x, y, rx, ry, colour) +
  ellipse(x, y, rx * 0.86, ry * 0.84, 'none', `stroke="${lighter(colour, 0.45)}" stroke-width="8" stroke-dasharray="22 14"`) +
  ellipse(x, y, rx * 0.64, ry * 0.6, lighter(colour, 0.2))

export const mug = (x: number, y: number, colour: string) =>
  at(
    x,
    y,
    stroke('M22-40C52-44 52-8 22-14', colour, 9) +
      box(-30, -56, 56, 56, colour, 10) +
      faint(stroke('M-12-70q-8-12 0-22t0-22M8-70q-8-12 0-22t0-22', '#fff', 6), 0.7),
  )
