import { frame, pane, room } from '../furniture.ts'
import { cloud } from '../nature.ts'
import { at, between, box, circle, darker, ellipse, fading, faint, lighter, path, stroke, times } from '../shapes.ts'
import type { Scene } from '../stage.ts'
import { bubbles } from '../toys.ts'

const perch: Scene = ({ w, h, tone, cast }) =>
  room(w, h, tone, 0.86) +
  pane(
    w * 0.12,
    h * 0.08,
    w * 0.76,
    h * 0.6,
    fading(['#a9dcf0', '#f4f2dc'], (fill) => box(0, 0, w, h, fill)) +
      cloud(w * 0.2, h * 0.12, 1) +
      cloud(w * 0.56, h * 0.24, 0.7) +
      circle(w * 0.06, h * 0.6, 130, tone.leaf) +
      circle(w * 0.62, h * 0.64, 150, darker(tone.leaf, 0.08)),
    lighter(tone.cloth, 0.35),
  ) +
  stroke(`M${w * 0.04} ${h * 0.66}C${w * 0.3} ${h * 0.62} ${w * 0.6} ${h * 0.68} ${w * 0.97} ${h * 0.62}`, '#9b7358', 24) +
  times(6, (index) =>
    at(
      w * (0.08 + index * 0.17),
      h * 0.64,
      path('M0 0C-20-30-8-54 6-66C22-46 20-20 0 0Z', index % 2 ? tone.leaf : lighter(tone.leaf, 0.2)),
      { turn: index % 2 ? 160 : -20 },
    ),
  ) +
  cast(w * 0.5, h * 0.65, 1.5, 'sit')

const tank: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, tone, 0.86) +
  frame(w * 0.2, h * 0.12, 130, 100, tone, random) +
  box(w * 0.05, h * 0.24, w * 0.9, h * 0.58, '#7fc4d4', 18) +
  fading(['#b6e6ea', '#5fb0c6'], (fill) => box(w * 0.07, h * 0.3, w * 0.86, h * 0.5, fill, 10)) +
  path(
    `M${w * 0.07} ${h * 0.74}Q${w * 0.3} ${h * 0.69} ${w * 0.5} ${h * 0.73}T${w * 0.93} ${h * 0.72}V${h * 0.8}H${w * 0.07}Z`,
    '#f0d9a6',
  ) +
  times(7, (index) =>
    stroke(
      `M${w * (0.14 + index * 0.13)} ${h * 0.75}C${w * (0.1 + index * 0.13)} ${h * 0.66} ${w * (0.18 + index * 0.13)} ${h * 0.6} ${w * (0.13 + index * 0.13)} ${h * (0.5 - (index % 3) * 0.05)}`,
      index % 2 ? '#5f9f74' : '#86bb6e',
      13,
    ),
  ) +
  cast(w * 0.46, h * 0.58, 1.35, 'sit') +
  bubbles(w * 0.2, h * 0.34, w * 0.6, h * 0.3, random, 12) +
  faint(path(`M${w * 0.1} ${h * 0.32}H${w * 0.2}L${w * 0.14} ${h * 0.7}H${w * 0.1}Z`, '#fff'), 0.25) +
  box(w * 0.03, h * 0.81, w * 0.94, 28, darker(tone.floor, 0.2), 8)

const nest: Scene = ({ w, h, tone, random, cast }) =>
  fading([lighter(tone.wall, 0.3), tone.wall], (fill) => box(0, 0, w, h, fill)) +
  at(
    w * 0.75,
    h * 0.44,
    circle(0, 0, w * 0.2, darker(tone.cloth, 0.1)) +
      circle(0, 0, w * 0.165, lighter(tone.cloth, 0.4)) +
      times(12, (index) => at(0, 0, stroke(`M0 ${-w * 0.165}V${-w * 0.125}`, tone.cloth, 6), { turn: index * 30 })) +
      circle(0, 0, 14, tone.accent) +
      path(`M-20 0L-70 ${w * 0.26}H70L20 0Z`, darker(tone.cloth, 0.2), 'opacity=".8"'),
  ) +
  at(
    w * 0.2,
    h * 0.72,
    path('M-100 0V-120L0-200L100-120V0Z', tone.accent) +
      path('M-120-110L0-216L120-110L100-94L0-180L-100-94Z', darker(tone.accent, 0.25)) +
      path('M-40 0V-50A40 40 0 0 1 40-50V0Z', darker(tone.accent, 0.5)),
  ) +
  path(`M0 ${h * 0.72}Q${w * 0.25} ${h * 0.68} ${w * 0.5} ${h * 0.72}T${w} ${h * 0.7}V${h}H0Z`, '#f0d9a8') +
  faint(
    times(70, () => {
      const [x, y] = [random() * w, h * between(random, 0.75, 0.99)]
      return stroke(`M${x} ${y}l${between(random, -22, 22)} ${between(random, -9, 9)}`, '#c9a25e', 5)
    }),
    0.6,
  ) +
  cast(w * 0.52, h * 0.88, 1.7, 'sit') +
  times(6, (index) => ellipse(w * (0.12 + index * 0.05), h * 0.93 + (index % 2) * 16, 11, 7, '#7d5f4b'))

export const small = { perch, tank, nest }
