import { mug, plant } from '../furniture.ts'
import { bush, cloud, flower, hill, moon, sky, stars, sun, tree } from '../nature.ts'
import {
  at,
  between,
  blob,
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
  stroke,
  times,
} from '../shapes.ts'
import type { Scene } from '../stage.ts'
import { skyline, streetLamp } from '../town.ts'

const balcony: Scene = ({ w, h, tone, random, cast }) =>
  fading(['#7f93c9', '#f3b0a0', '#ffdca8'], (fill) => box(0, 0, w, h, fill)) +
  sun(w * 0.7, h * 0.42, 46) +
  skyline(w, h * 0.66, '#8d7b9c', '#ffe2a0', random, h * 0.28) +
  faint(box(0, h * 0.5, w, h * 0.2, '#ffdca8'), 0.2) +
  times(12, (index) => box((index * w) / 11 - 7, h * 0.58, 12, h * 0.24, '#5c4f66', 4)) +
  box(0, h * 0.56, w, 22, '#5c4f66', 8) +
  box(0, h * 0.82, w, h * 0.18, mix(tone.floor, '#a6788a', 0.3)) +
  plant(w * 0.12, h * 0.88, 1.2, tone, random) +
  plant(w * 0.89, h * 0.9, 1, tone, random) +
  cast(w * 0.48, h * 0.91, 1.28, pickFrom(random, ['back', 'sit', 'loaf']))

const train: Scene = ({ w, h, tone, random, cast }) => {
  const top = h * 0.76
  return (
    box(0, 0, w, h, mix(tone.wall, '#f4f1ea', 0.5)) +
    box(w * 0.06, h * 0.08, w * 0.88, h * 0.5, '#dfe5e8', 44) +
    at(
      w * 0.09,
      h * 0.1,
      fading(['#9cd2ea', '#fbf1d6'], (fill) => box(0, 0, w * 0.82, h * 0.46, fill, 34)) +
        cloud(w * 0.2, h * 0.1, 0.9) +
        path(
          `M0 ${h * 0.32}Q${w * 0.2} ${h * 0.18} ${w * 0.42} ${h * 0.3}T${w * 0.82} ${h * 0.26}V${h * 0.42}Q${w * 0.82} ${h * 0.46} ${w * 0.78} ${h * 0.46}H30Q0 ${h * 0.46} 0 ${h * 0.42}Z`,
          '#a5cc9c',
        ) +
        path(
          `M0 ${h * 0.37}Q${w * 0.4} ${h * 0.3} ${w * 0.82} ${h * 0.36}V${h * 0.42}Q${w * 0.82} ${h * 0.46} ${w * 0.78} ${h * 0.46}H30Q0 ${h * 0.46} 0 ${h * 0.42}Z`,
          '#f3d873',
        ),
    ) +
    box(-20, h * 0.5, w * 0.2, h * 0.5, tone.cloth, 40) +
    box(w * 0.82, h * 0.5, w * 0.3, h * 0.5, tone.cloth, 40) +
    cast(w * 0.5, top + 4, 1.28, pickFrom(random, ['sit', 'back', 'loaf'])) +
    box(w * 0.12, top, w * 0.76, 30, '#fffaf2', 12) +
    box(w * 0.12, top + 24, w * 0.76, 10, '#4b2038', 4, 'opacity=".1"') +
    mug(w * 0.24, top, tone.accent) +
    box(w * 0.46, top + 30, w * 0.08, h * 0.3, '#c9d2d8')
  )
}

const night: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#2f3a63', '#5b5f92', '#c98e9c']) +
  stars(w, h * 0.4, random) +
  moon(w * 0.78, h * 0.13, 38) +
  skyline(w, h * 0.66, '#43486f', '#ffd98a', random, h * 0.34) +
  at(
    0,
    0,
    box(0, h * 0.46, w * 0.44, h * 0.3, '#7a5670', 6) +
      box(w * 0.05, h * 0.54, w * 0.34, h * 0.16, '#ffe2a0', 6) +
      glow(w * 0.22, h * 0.62, 220, '#ffdd94', 0.5) +
      times(6, (index) =>
        path(`M${w * 0.073 * index} ${h * 0.46}h${w * 0.073}v34q${-w * 0.0365} 26 ${-w * 0.073} 0Z`, index % 2 ? '#fff3dc' : tone.accent),
      ) +
      times(3, (index) => circle(w * (0.11 + index * 0.11), h * 0.67, 17, ['#c97b57', '#7fa87a', '#c9565a'][index] ?? '#fff')),
  ) +
  streetLamp(w * 0.88, h * 0.8, 1.35) +
  fading(['#5a5578', '#443f60'], (fill) => box(0, h * 0.75, w, h * 0.25, fill)) +
  faint(ellipse(w * 0.82, h * 0.86, 210, 40, '#ffdf93'), 0.28) +
  cast(w * 0.52, h * 0.9, 1.3, pickFrom(random, ['stand', 'sit', 'sit']))

const cafe: Scene = ({ w, h, tone, random, cast }) =>
  box(0, 0, w, h, mix(tone.wall, '#e9c9a6', 0.4)) +
  faint(
    times(16, (index) =>
      box(
        (index % 4) * w * 0.28 - (Math.floor(index / 4) % 2) * 60,
        Math.floor(index / 4) * 70 + h * 0.24,
        90,
        24,
        darker(tone.wall, 0.2),
        5,
      ),
    ),
    0.35,
  ) +
  box(w * 0.1, h * 0.26, w * 0.5, h * 0.4, '#5f6f7e', 8) +
  box(w * 0.12, h * 0.28, w * 0.46, h * 0.36, '#ffe7b4', 6) +
  at(
    w * 0.34,
    h * 0.5,
    stroke('M-90-110V-60M0-110V-40M90-110V-60', '#6b5148', 4) +
      circle(-90, -46, 18, '#fff7da') +
      circle(0, -26, 18, '#fff7da') +
      circle(90, -46, 18, '#fff7da') +
      glow(0, -30, 170, '#fff1b8', 0.7),
  ) +
  box(w * 0.68, h * 0.28, w * 0.24, h * 0.46, darker(tone.leaf, 0.2), 8) +
  box(w * 0.71, h * 0.31, w * 0.18, h * 0.2, '#ffe7b4', 5) +
  times(9, (index) =>
    path(
      `M${w * 0.04 + (index * w * 0.92) / 9} ${h * 0.15}h${(w * 0.92) / 9}v${h * 0.09}q${-(w * 0.92) / 18} 30 ${-(w * 0.92) / 9} 0Z`,
      index % 2 ? '#fffaf2' : tone.accent,
    ),
  ) +
  box(0, h * 0.74, w, h * 0.26, '#d9c3ad') +
  faint(
    times(6, (index) => stroke(`M${index * w * 0.2} ${h * 0.74}L${(index - 2.5) * w * 0.36 + w / 2} ${h}`, '#a8907a', 4)),
    0.5,
  ) +
  bush(w * 0.06, h * 0.8, 0.9, tone.leaf) +
  cast(w * 0.42, h * 0.91, 1.28, pickFrom(random, ['sit', 'loaf', 'sit'])) +
  at(
    w * 0.82,
    h * 0.96,
    ellipse(0, 0, 60, 10, '#4b2038', 'opacity=".15"') +
      stroke('M0 0V-170', '#5c4f4a', 10) +
      ellipse(0, -176, 104, 18, '#fffaf2') +
      at(-24, -180, mug(0, 0, tone.cloth)) +
      at(42, -184, path('M-26 0Q0-44 26 0Z', '#d99a5c')),
  )

const wallTop: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#8fc3e0', '#f9e2cc']) +
  cloud(w * 0.74, h * 0.14, 1.2) +
  tree(w * 0.9, h * 0.72, 1.7, tone.leaf, random) +
  path(`M${-20} ${h * 0.56}L${w * 0.2} ${h * 0.36}L${w * 0.46} ${h * 0.56}Z`, '#7e6f7c') +
  box(0, h * 0.54, w * 0.42, h * 0.2, '#f3e3cd') +
  box(w * 0.1, h * 0.58, 60, 60, '#7f93a8', 4) +
  box(0, h * 0.68, w, h * 0.32, '#f6efe2') +
  faint(
    times(10, () => path(blob(random() * w, h * between(random, 0.76, 1), 50, 22, random), '#c9b8a6')),
    0.25,
  ) +
  times(12, (index) => path(`M${(index * w) / 11 - 44} ${h * 0.7}q44-40 88 0Z`, index % 2 ? '#6d7482' : '#7d8492')) +
  box(0, h * 0.695, w, 18, '#59606e') +
  cast(w * 0.46, h * 0.69, 1.26, pickFrom(random, ['loaf', 'sit', 'curled'])) +
  times(
    3,
    (index) =>
      stroke(`M${w * (0.78 + index * 0.08)} ${h * 0.7}q-14 50 6 ${80 + index * 20}`, tone.leaf, 7) +
      flower(w * (0.78 + index * 0.08), h * (0.82 + index * 0.04), 0.8, '#f08a8a', tone.leaf),
  )

const puddle: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#94a9bc', '#c9d5da']) +
  skyline(w, h * 0.6, '#a3b3c2', '#fff0c4', random, h * 0.34) +
  tree(w * 0.1, h * 0.68, 1.2, mix(tone.leaf, '#8da3b0', 0.3), random) +
  box(0, h * 0.66, w, h * 0.34, '#8d97a6') +
  times(4, (index) => ellipse(w * (0.2 + index * 0.25), h * (0.78 + (index % 3) * 0.07), 120, 20, '#b9cbd8')) +
  ellipse(w * 0.5, h * 0.91, w * 0.32, 30, '#c4d6e2') +
  cast(w * 0.5, h * 0.9, 1.3, pickFrom(random, ['stand', 'sit', 'run']), 'happy', { scarf: '#f2c230' }) +
  faint(
    times(70, () => {
      const [x, y] = [random() * w, random() * h]
      return stroke(`M${x} ${y}l-7 28`, '#fff', 3)
    }),
    0.6,
  ) +
  times(6, () => ellipse(random() * w, h * between(random, 0.76, 0.98), 24, 5, 'none', 'stroke="#fff" stroke-width="3" opacity=".6"'))

const car: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#9fd4ea', '#f5f0d8']) +
  cloud(w * 0.2, h * 0.12, 1.1) +
  cloud(w * 0.76, h * 0.2, 0.9) +
  hill(w, h, h * 0.44, '#b7d3a0', random, 90) +
  hill(w, h, h * 0.5, '#98c088', random, 50) +
  box(0, h * 0.86, w, h * 0.14, '#8e8b99') +
  times(5, (index) => box(index * 190 + 20, h * 0.93, 100, 10, '#fff3dc', 4)) +
  path(
    `M${w * 0.12} ${h * 0.6}L${w * 0.26} ${h * 0.32}Q${w * 0.28} ${h * 0.29} ${w * 0.34} ${h * 0.29}H${w * 1.1}V${h * 0.62}Z`,
    darker(tone.accent, 0.05),
  ) +
  path(`M${w * 0.22} ${h * 0.59}L${w * 0.33} ${h * 0.345}H${w * 0.82}V${h * 0.59}Z`, '#51617a') +
  path(`M${w * 0.86} ${h * 0.345}H${w * 1.1}V${h * 0.59}H${w * 0.86}Z`, '#51617a') +
  cast(w * 0.55, h * 0.6, 1.34, 'peek', 'happy') +
  path(
    `M${-w * 0.06} ${h * 0.64}Q${-w * 0.02} ${h * 0.59} ${w * 0.12} ${h * 0.585}H${w * 1.1}V${h * 0.86}H${-w * 0.02}Q${-w * 0.08} ${h * 0.8} ${-w * 0.06} ${h * 0.64}Z`,
    tone.accent,
  ) +
  box(0, h * 0.74, w, 12, lighter(tone.accent, 0.4)) +
  box(w * 0.7, h * 0.65, 70, 14, lighter(tone.accent, 0.6), 7) +
  ellipse(w * 0.03, h * 0.67, 26, 34, '#fff1b8') +
  [0.2, 0.92]
    .map((x) => circle(w * x, h * 0.87, 76, '#3f3b4a') + circle(w * x, h * 0.87, 40, '#d9dde6') + circle(w * x, h * 0.87, 12, '#8e8b99'))
    .join('') +
  faint(
    times(4, (index) => stroke(`M${w * 0.02} ${h * (0.36 + index * 0.05)}h${40 + index * 14}`, '#fff', 7)),
    0.7,
  )

export const streets = { balcony, train, night, cafe, wallTop, puddle, car }
