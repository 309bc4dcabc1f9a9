import { plant, room, shelf } from '../furniture.ts'
import { at, both, box, circle, darker, ellipse, fading, faint, glow, lighter, mix, path, pickFrom, stroke, times } from '../shapes.ts'
import type { Scene } from '../stage.ts'
import { bubbles, foam } from '../toys.ts'

const bath: Scene = ({ w, h, tone, random, cast }) => {
  const wall = mix(tone.wall, '#cfe9ee', 0.6)
  const rim = h * 0.7
  return (
    box(0, 0, w, h, wall) +
    faint(
      times(12, (index) => stroke(`M0 ${index * 90}H${w}M${index * 90} 0V${h}`, '#fff', 5)),
      0.65,
    ) +
    box(0, h * 0.9, w, h * 0.1, mix(tone.floor, '#ffffff', 0.3)) +
    stroke(`M${w * 0.84} ${h * 0.62}V${h * 0.16}Q${w * 0.84} ${h * 0.1} ${w * 0.72} ${h * 0.1}`, '#b9c4cc', 14) +
    path(`M${w * 0.72 - 46} ${h * 0.1 + 30}Q${w * 0.72} ${h * 0.1 - 34} ${w * 0.72 + 46} ${h * 0.1 + 30}Z`, '#a9b5be') +
    times(9, (index) => stroke(`M${w * 0.72 - 38 + index * 9.5} ${h * 0.1 + 42}v${30 + (index % 3) * 26}`, '#fff', 4, 'opacity=".8"')) +
    box(w * 0.06, h * 0.3, w * 0.26, 14, lighter(tone.floor, 0.3), 5) +
    box(w * 0.09, h * 0.3 - 74, 34, 74, tone.accent, 9) +
    box(w * 0.16, h * 0.3 - 56, 40, 56, tone.cloth, 9) +
    bubbles(w * 0.08, h * 0.06, w * 0.8, h * 0.5, random, 16) +
    foam(w * 0.08, rim - 8, w * 0.84, random, 1.1) +
    cast(w * 0.47, rim - 16, 1.42, 'peek') +
    foam(w * 0.08, rim + 6, w * 0.84, random, 0.75) +
    path(
      `M${w * 0.04} ${rim}H${w * 0.96}C${w * 0.96} ${h * 0.92} ${w * 0.84} ${h * 0.94} ${w * 0.74} ${h * 0.94}H${w * 0.26}C${w * 0.16} ${h * 0.94} ${w * 0.04} ${h * 0.92} ${w * 0.04} ${rim}Z`,
      '#fffdf8',
    ) +
    path(
      `M${w * 0.08} ${h * 0.82}C${w * 0.14} ${h * 0.93} ${w * 0.24} ${h * 0.94} ${w * 0.3} ${h * 0.94}H${w * 0.74}C${w * 0.84} ${h * 0.94} ${w * 0.92} ${h * 0.9} ${w * 0.94} ${h * 0.82}Z`,
      '#dfe9ee',
    ) +
    box(w * 0.02, rim - 14, w * 0.96, 34, '#ffffff', 17) +
    faint(box(w * 0.04, rim + 20, w * 0.92, 10, '#6c8797', 5), 0.15) +
    at(
      w * 0.82,
      rim - 12,
      path('M-34-30C-44 0-10 0 10 0C40 0 50-20 54-38C38-34 28-40 14-42C-4-44-30-46-34-30Z', '#fcd65c') +
        circle(-18, -56, 25, '#fcd65c') +
        path('M-40-56C-54-58-58-48-54-46Q-46-42-38-46Z', '#f08c3e') +
        circle(-24, -60, 4, '#35262c'),
    ) +
    foam(w * 0.16, rim + 2, w * 0.3, random, 0.5)
  )
}

const sink: Scene = ({ w, h, tone, random, cast }) => {
  const rim = h * 0.7
  return (
    box(0, 0, w, h, mix(tone.wall, '#ffffff', 0.2)) +
    faint(
      times(10, (index) => stroke(`M0 ${index * 100}H${w}M${index * 100} 0V${rim}`, darker(tone.wall, 0.2), 4)),
      0.25,
    ) +
    box(w * 0.2, h * 0.05, w * 0.6, h * 0.36, '#fffaf2', 30) +
    box(w * 0.22, h * 0.066, w * 0.56, h * 0.33, '#cfe3ea', 24) +
    faint(stroke(`M${w * 0.3} ${h * 0.3}L${w * 0.46} ${h * 0.1}M${w * 0.4} ${h * 0.34}L${w * 0.6} ${h * 0.1}`, '#fff', 14), 0.6) +
    stroke(`M${w * 0.8} ${rim}V${rim - 130}Q${w * 0.8} ${rim - 170} ${w * 0.72} ${rim - 166}V${rim - 130}`, '#a9b7c0', 18) +
    plant(w * 0.12, rim, 0.66, tone, random) +
    cast(w * 0.47, rim - 12, 1.34, 'peek') +
    path(
      `M${w * 0.16} ${rim - 4}H${w * 0.78}Q${w * 0.76} ${rim + 160} ${w * 0.58} ${rim + 166}H${w * 0.36}Q${w * 0.18} ${rim + 160} ${w * 0.16} ${rim - 4}Z`,
      '#fffdf9',
    ) +
    box(w * 0.13, rim - 14, w * 0.68, 30, '#ffffff', 15) +
    faint(
      path(
        `M${w * 0.2} ${rim + 60}Q${w * 0.26} ${rim + 160} ${w * 0.36} ${rim + 166}H${w * 0.58}Q${w * 0.74} ${rim + 160} ${w * 0.77} ${rim + 50}Q${w * 0.5} ${rim + 130} ${w * 0.2} ${rim + 60}Z`,
        '#8fa6b4',
      ),
      0.25,
    ) +
    at(w * 0.9, rim + 10, box(-16, -90, 32, 90, tone.accent, 9))
  )
}

const salon: Scene = ({ w, h, tone, random, cast }) => {
  const top = h * 0.76
  return (
    fading([lighter('#f7d9dc', 0.2), '#f3ccd2'], (fill) => box(0, 0, w, h, fill)) +
    at(
      w * 0.5,
      h * 0.3,
      ellipse(0, 0, w * 0.34, h * 0.24, '#fffaf2') +
        ellipse(0, 0, w * 0.3, h * 0.21, '#d5e8ee') +
        faint(
          stroke(`M${-w * 0.16} ${h * 0.06}L${w * 0.02} ${-h * 0.12}M${-w * 0.06} ${h * 0.1}L${w * 0.12} ${-h * 0.08}`, '#fff', 14),
          0.6,
        ),
    ) +
    times(
      6,
      (index) => circle(w * (0.1 + index * 0.16), h * 0.05, 15, '#fff1bf') + glow(w * (0.1 + index * 0.16), h * 0.05, 70, '#fff1bf', 0.6),
    ) +
    cast(w * 0.48, top, 1.3, 'sit', pickFrom(random, ['happy', 'open', 'wink']), {
      bow: pickFrom(random, ['#ef8a7d', '#8d7fc0', '#f0b44c']),
    }) +
    box(0, top - 2, w, 34, lighter(tone.floor, 0.5)) +
    box(0, top + 32, w, h - top, lighter(tone.cloth, 0.2)) +
    at(w * 0.14, top, box(-18, -110, 36, 110, tone.accent, 10) + box(-8, -134, 16, 26, '#fffaf2', 3)) +
    at(w * 0.24, top, box(-16, -76, 32, 76, tone.leaf, 10) + circle(0, -84, 11, '#fffaf2')) +
    at(
      w * 0.84,
      top - 14,
      box(-64, -22, 128, 24, '#b98763', 10) + times(10, (index) => stroke(`M${-54 + index * 12} 0V14`, '#8d6349', 4)),
    ) +
    bubbles(w * 0.04, h * 0.4, w * 0.2, h * 0.2, random, 6)
  )
}

const clinic: Scene = ({ w, h, tone, random, cast }) => {
  const top = h * 0.74
  return (
    fading(['#e9f4f0', '#cfe6e0'], (fill) => box(0, 0, w, h, fill)) +
    box(w * 0.07, h * 0.1, w * 0.3, h * 0.24, '#fffaf2', 8) +
    at(
      w * 0.22,
      h * 0.22,
      ellipse(0, 16, 30, 24, '#7fb5a6') + both(ellipse(-30, -10, 12, 16, '#7fb5a6') + ellipse(-11, -26, 11, 15, '#7fb5a6')),
    ) +
    circle(w * 0.82, h * 0.17, 54, '#fffaf2') +
    box(w * 0.82 - 11, h * 0.17 - 34, 22, 68, '#ef7f73', 5) +
    box(w * 0.82 - 34, h * 0.17 - 11, 68, 22, '#ef7f73', 5) +
    shelf(w * 0.58, h * 0.42, w * 0.36, { ...tone, floor: '#d7c3a8' }, random) +
    stroke(`M${w * 0.5} 0V${h * 0.05}`, '#9fb5b0', 10) +
    path(`M${w * 0.5 - 80} ${h * 0.1}Q${w * 0.5} ${h * 0.01} ${w * 0.5 + 80} ${h * 0.1}Z`, '#8fb0a8') +
    faint(path(`M${w * 0.5 - 80} ${h * 0.1}H${w * 0.5 + 80}L${w * 0.86} ${top}H${w * 0.14}Z`, '#fff8d8'), 0.4) +
    cast(w * 0.48, top, 1.28, pickFrom(random, ['sit', 'loaf', 'sit']), 'wide') +
    box(w * 0.05, top - 4, w * 0.9, 34, '#c9d6db', 10) +
    box(w * 0.05, top - 4, w * 0.9, 12, '#eef4f5', 6) +
    box(w * 0.42, top + 30, w * 0.16, h * 0.3, '#a9bac2') +
    box(0, h * 0.95, w, h * 0.05, '#b9d2cb') +
    at(w * 0.83, top - 4, box(-14, -66, 28, 66, '#fff', 6) + box(-14, -44, 28, 20, '#7fb5a6') + box(-9, -82, 18, 18, '#ef8a7d', 4)) +
    stroke(`M${w * 0.12} ${top - 40}C${w * 0.02} ${top - 120} ${w * 0.24} ${top - 130} ${w * 0.19} ${top - 34}`, '#54616e', 8) +
    circle(w * 0.19, top - 22, 16, '#9fb0bd')
  )
}

const washer: Scene = ({ w, h, tone, random, cast }) => {
  const [x, y, r] = [w * 0.5, h * 0.58, Math.min(w, h) * 0.31]
  return (
    room(w, h, tone, 0.86) +
    shelf(w * 0.06, h * 0.14, w * 0.5, tone, random) +
    box(w * 0.1, h * 0.2, w * 0.8, h * 0.7, '#fffdf9', 26) +
    box(w * 0.1, h * 0.2, w * 0.8, h * 0.09, '#e9eef1', 26) +
    circle(w * 0.2, h * 0.245, 17, tone.accent) +
    circle(w * 0.28, h * 0.245, 17, tone.cloth) +
    box(w * 0.6, h * 0.228, w * 0.22, 32, '#5f6f86', 8) +
    circle(x, y, r + 34, '#c3ccd4') +
    circle(x, y, r + 12, '#8e9aa8') +
    circle(x, y, r, '#4f5a70') +
    path(
      `M${x - r * 0.9} ${y + r * 0.4}Q${x} ${y + r * 0.1} ${x + r * 0.9} ${y + r * 0.4}A${r} ${r} 0 0 1 ${x - r * 0.9} ${y + r * 0.4}Z`,
      lighter(tone.cloth, 0.3),
    ) +
    cast(x, y + r * 0.62, 1.16, 'peek') +
    path(
      `M${x - r * 0.84} ${y + r * 0.55}Q${x} ${y + r * 0.74} ${x + r * 0.84} ${y + r * 0.55}A${r} ${r} 0 0 1 ${x - r * 0.84} ${y + r * 0.55}Z`,
      tone.cloth,
    ) +
    box(0, h * 0.9, w, h * 0.1, tone.floor)
  )
}

export const care = { bath, sink, salon, clinic, washer }
