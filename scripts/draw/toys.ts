import {
  at,
  between,
  both,
  box,
  circle,
  darker,
  ellipse,
  faint,
  glow,
  lighter,
  path,
  type Random,
  stroke,
  times,
  within,
} from './shapes.ts'
import type { Tone } from './tones.ts'

export const bowl = (x: number, y: number, colour: string, food = '#b98252') =>
  at(
    x,
    y,
    ellipse(0, 4, 96, 13, '#3b2440', 'opacity=".16"') +
      ellipse(0, -50, 78, 20, darker(colour, 0.25)) +
      times(11, (index) => circle(-56 + index * 11.2, -54 - (index % 3) * 7, 10, index % 2 ? food : lighter(food, 0.2))) +
      path('M-78-50C-60-30 60-30 78-50L94 0Q0 14-94 0Z', colour) +
      at(0, -16, ellipse(0, 4, 9, 7, '#fff') + both(circle(-10, -5, 4, '#fff') + circle(-4, -10, 4, '#fff')), { size: 1.1 }),
  )

export const ball = (x: number, y: number, r: number, colour: string) =>
  ellipse(x, y + r, r, r * 0.16, '#3b2440', 'opacity=".16"') +
  circle(x, y, r, colour) +
  within(
    `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`,
    stroke(`M${x - r} ${y - r * 0.5}Q${x} ${y + r * 0.2} ${x + r} ${y - r * 0.5}`, '#fffaf0', r * 0.2) +
      ellipse(x + r * 0.4, y + r * 0.7, r, r * 0.6, '#4b2038', 'opacity=".12"'),
  )

export const yarn = (x: number, y: number, r: number, colour: string) =>
  stroke(`M${x + r * 0.4} ${y + r * 0.9}C${x + r * 3} ${y + r * 1.4} ${x + r * 2} ${y - r} ${x + r * 4} ${y + r * 0.6}`, colour, r * 0.13) +
  ellipse(x, y + r, r, r * 0.16, '#3b2440', 'opacity=".16"') +
  circle(x, y, r, colour) +
  faint(
    at(
      x,
      y,
      times(4, (index) =>
        stroke(
          `M${-r * 0.8} ${-r * 0.4 + index * r * 0.28}Q0 ${-r + index * r * 0.3} ${r * 0.85} ${-r * 0.3 + index * r * 0.28}`,
          darker(colour, 0.3),
          r * 0.08,
        ),
      ),
      { turn: 24 },
    ),
    0.6,
  )

export const mouse = (x: number, y: number, colour: string) =>
  at(
    x,
    y,
    stroke('M44-10C80-14 70-40 96-36', colour, 5) +
      path('M-56-4C-40-44 30-50 46-8Q46 0 34 0H-44Z', colour) +
      circle(-12, -34, 13, darker(colour, 0.12)) +
      circle(-12, -34, 7, '#f2b3a8') +
      circle(-34, -16, 4, '#3a2629'),
  )

export const balloon = (x: number, y: number, colour: string, string = 220) =>
  stroke(`M${x} ${y + 60}Q${x + 16} ${y + 60 + string / 2} ${x} ${y + 60 + string}`, darker(colour, 0.2), 3) +
  ellipse(x, y, 46, 56, colour) +
  path(`M${x - 9} ${y + 64}L${x} ${y + 53}L${x + 9} ${y + 64}Z`, colour) +
  ellipse(x - 16, y - 22, 10, 16, '#fff', 'opacity=".45"')

export const bunting = (w: number, y: number, tone: Tone) =>
  stroke(`M0 ${y}Q${w / 2} ${y + 90} ${w} ${y}`, lighter(tone.wall, 0.6), 5) +
  times(9, (index) => {
    const share = (index + 0.5) / 9
    return at(
      w * share,
      y + 180 * share * (1 - share),
      path('M-27 0H27L0 50Z', [tone.accent, tone.cloth, '#f5cf63', tone.leaf][index % 4] ?? tone.accent),
    )
  })

export const cake = (x: number, y: number, colour: string) =>
  at(
    x,
    y,
    ellipse(0, 0, 120, 16, '#fffaf2') +
      box(-84, -74, 168, 72, lighter(colour, 0.35), 12) +
      path(
        'M-84-60V-84Q-84-100-66-100H66Q84-100 84-84V-60Q70-34 56-56Q42-34 28-54Q14-30 0-54Q-14-34-28-54Q-42-30-56-54Q-72-36-84-60Z',
        '#fffaf2',
      ) +
      times(
        3,
        (index) =>
          box(-34 + index * 30, -140, 9, 42, ['#ef8a7d', '#6e8fc4', '#7fb0a6'][index] ?? colour, 4) +
          glow(-30 + index * 30, -152, 34, '#ffd76a', 0.8) +
          path(`M${-30 + index * 30}-164q9 14 0 22q-9-8 0-22Z`, '#ffb938'),
      ) +
      both(circle(-58, -104, 11, '#e5645a')),
  )

export const gift = (x: number, y: number, size: number, colour: string, ribbon: string) =>
  at(
    x,
    y,
    box(-50, -80, 100, 80, colour, 6) +
      box(-9, -80, 18, 80, ribbon) +
      box(-56, -94, 112, 22, lighter(colour, 0.15), 6) +
      box(-9, -94, 18, 22, ribbon) +
      both(stroke('M0-96C-40-130-50-100-4-96', ribbon, 9)),
    { size },
  )

export const lantern = (x: number, y: number, size: number) =>
  at(
    x,
    y,
    stroke('M0-90V-50M0 52V90', '#e3b04b', 5) +
      glow(0, 0, 120, '#ffb46b', 0.45) +
      ellipse(0, 0, 62, 50, '#d8473c') +
      faint(ellipse(0, 0, 36, 50, 'none', 'stroke="#f4b266" stroke-width="4"') + stroke('M0-50V50', '#f4b266', 4), 0.8) +
      box(-24, -58, 48, 12, '#e3b04b', 4) +
      box(-24, 46, 48, 12, '#e3b04b', 4) +
      stroke('M-8 90V112M0 90V118M8 90V112', '#d8473c', 4),
    { size },
  )

export const bubbles = (x: number, y: number, width: number, height: number, random: Random, count = 20) =>
  times(count, () => {
    const r = between(random, 8, 30)
    return at(
      x + random() * width,
      y + random() * height,
      circle(0, 0, r, '#ffffff', 'opacity=".55"') + circle(-r * 0.3, -r * 0.3, r * 0.26, '#fff'),
    )
  })

export const foam = (x: number, y: number, width: number, random: Random, size = 1) =>
  times(Math.round(width / (26 * size)), (index) =>
    circle(x + index * 26 * size + 13, y - random() * 12 * size, between(random, 22, 36) * size, index % 3 ? '#ffffff' : '#eef6fb'),
  )
