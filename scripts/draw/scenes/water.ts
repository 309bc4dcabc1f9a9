import { cloud, hill, pine, sky, sun } from '../nature.ts'
import { at, between, box, circle, darker, ellipse, fading, faint, mix, path, pickFrom, stroke, times } from '../shapes.ts'
import type { Scene } from '../stage.ts'
import { umbrella } from '../town.ts'

const beach: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h * 0.5, ['#8fd0ea', '#dff3ee']) +
  sun(w * 0.2, h * 0.13, 44) +
  cloud(w * 0.7, h * 0.12, 1.1) +
  cloud(w * 0.44, h * 0.21, 0.7) +
  fading(['#4fb0c6', '#8fd8d6'], (fill) => box(0, h * 0.42, w, h * 0.24, fill)) +
  faint(
    times(12, () => {
      const [x, y] = [random() * w, h * between(random, 0.44, 0.6)]
      return stroke(`M${x} ${y}q16-8 32 0t32 0`, '#fff', 4)
    }),
    0.6,
  ) +
  at(
    w * 0.7,
    h * 0.43,
    path('M-44 0H44L30 20H-30Z', '#e9826b') + path('M0-6V-92L44-10Z', '#fffaf2') + path('M-6-6V-74L-36-10Z', '#f6e3bf'),
  ) +
  path(`M0 ${h * 0.62}Q${w * 0.3} ${h * 0.57} ${w * 0.6} ${h * 0.62}T${w} ${h * 0.6}V${h}H0Z`, '#ffffff', 'opacity=".8"') +
  path(`M0 ${h * 0.64}Q${w * 0.3} ${h * 0.59} ${w * 0.6} ${h * 0.64}T${w} ${h * 0.62}V${h}H0Z`, '#f7e0ae') +
  faint(
    times(40, () => circle(random() * w, h * between(random, 0.68, 1), 3, '#d9b26f')),
    0.7,
  ) +
  umbrella(w * 0.84, h * 0.84, 1.05, tone.accent) +
  cast(w * 0.44, h * 0.88, 1.32, pickFrom(random, ['sit', 'run', 'loaf']), 'happy') +
  at(w * 0.12, h * 0.92, path('M0-40L10-13L38-12L16 5L24 32L0 17L-24 32L-16 5L-38-12L-10-13Z', '#f0946c')) +
  at(w * 0.74, h * 0.95, path('M-30 0C-34-34 34-34 30 0Q0 10-30 0Z', '#fff4e4') + stroke('M0-2V-22M-12-2L-16-18M12-2L16-18', '#e6b79a', 4))

const pool: Scene = ({ w, h, tone, random, cast }) =>
  fading(['#7fd0e2', '#4fb2cf'], (fill) => box(0, 0, w, h, fill)) +
  faint(
    times(26, () => {
      const [x, y] = [random() * w, random() * h]
      return stroke(`M${x} ${y}q24-16 48 0t48 0`, '#fff', 6)
    }),
    0.5,
  ) +
  box(0, 0, w, h * 0.16, '#f4e4c8') +
  faint(
    times(8, (index) => stroke(`M${(index * w) / 7} 0V${h * 0.16}`, '#cdb58d', 4)),
    0.5,
  ) +
  box(0, h * 0.16, w, 18, '#fffaf2') +
  faint(ellipse(w * 0.5, h * 0.76, w * 0.4, 70, '#2f7f9c'), 0.3) +
  ellipse(w * 0.5, h * 0.68, w * 0.37, 92, darker(tone.accent, 0.12)) +
  ellipse(w * 0.5, h * 0.655, w * 0.25, 44, '#3f93ae') +
  cast(w * 0.5, h * 0.675, 1.34, 'peek', 'happy') +
  path(
    `M${w * 0.13} ${h * 0.68}Q${w * 0.5} ${h * 0.68 + 70} ${w * 0.87} ${h * 0.68}Q${w * 0.86} ${h * 0.68 + 104} ${w * 0.5} ${h * 0.68 + 108}Q${w * 0.14} ${h * 0.68 + 104} ${w * 0.13} ${h * 0.68}Z`,
    tone.accent,
  ) +
  times(5, (index) =>
    path(`M${w * (0.2 + index * 0.14)} ${h * 0.68 + 30 + Math.sin((index / 4) * Math.PI) * 20}h44l-8 60h-32Z`, '#fffaf2', 'opacity=".85"'),
  )

const snow: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#a9c3dd', '#e8eef4']) +
  hill(w, h, h * 0.5, '#d9e4ef', random, 120) +
  times(6, (index) =>
    pine(w * (0.06 + index * 0.18), h * (0.62 - (index % 2) * 0.03), 0.8 + (index % 3) * 0.22, mix('#6f9a8d', '#a9c3dd', 0.25), true),
  ) +
  path(`M0 ${h * 0.62}Q${w * 0.4} ${h * 0.56} ${w} ${h * 0.63}V${h}H0Z`, '#fdfdff') +
  path(`M0 ${h * 0.8}Q${w * 0.5} ${h * 0.74} ${w} ${h * 0.82}V${h}H0Z`, '#e9f0f7') +
  at(
    w * 0.86,
    h * 0.8,
    circle(0, -44, 56, '#fff') +
      circle(0, -124, 40, '#fff') +
      ellipse(8, -30, 50, 40, '#cfdcea', 'opacity=".4"') +
      circle(-12, -132, 5, '#3a2f3a') +
      circle(12, -132, 5, '#3a2f3a') +
      path('M0-122L-34-114L0-112Z', '#f08c3e') +
      stroke('M-34-92Q0-76 34-92', tone.accent, 14) +
      box(-30, -170, 60, 14, '#55607c', 4) +
      box(-20, -204, 40, 40, '#55607c', 4),
  ) +
  cast(w * 0.42, h * 0.89, 1.34, pickFrom(random, ['sit', 'run', 'stand']), 'happy', {
    scarf: pickFrom(random, ['#d9604f', '#5f8fb4', '#e3a63a']),
  }) +
  times(60, () => circle(random() * w, random() * h, between(random, 3, 9), '#fff', 'opacity=".9"'))

export const water = { beach, pool, snow }
