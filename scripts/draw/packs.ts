import { at, both, box, circle, darker, ellipse, lighter, path, stroke, times, within } from './shapes.ts'

// Packages of the mall's products, and the pictures on them. The centre of each drawing is at about (0, 0).

export const cream = '#fffaf2'

export const paw = (colour: string, size = 1) =>
  at(0, 0, ellipse(0, 10, 18, 14, colour) + both(ellipse(-19, -8, 7, 9, colour) + ellipse(-7, -18, 7, 9, colour)), { size })

/** A bag of pet food with a picture and a window through which the food is visible. */
export function bag(colour: string, food: string, art: string): string {
  const shape = 'M-104-150H104L112 150Q112 168 94 168H-94Q-112 168-112 150Z'
  const grain = (i: number) =>
    circle(-56 + (i % 10) * 12.6 + (Math.floor(i / 10) % 2) * 6, 88 + Math.floor(i / 10) * 14, 8.5, i % 3 ? food : lighter(food, 0.25))
  return (
    path(shape, colour) +
    within(
      shape,
      box(-120, -150, 240, 34, darker(colour, 0.14)) +
        times(26, (i) => stroke(`M${-108 + i * 9}-148V-120`, darker(colour, 0.24), 2)) +
        path('M60-116H120V170H84Z', darker(colour, 0.09)) +
        path('M-112-116H-84L-92 168H-120Z', lighter(colour, 0.16)) +
        box(-74, -92, 148, 148, cream, 74) +
        at(0, -20, art) +
        box(-62, 76, 124, 62, lighter(colour, 0.5), 14) +
        within('M-56 82H56V132H-56Z', times(40, grain)),
    )
  )
}

export const can = (colour: string, art: string) =>
  path('M-78-48V50C-78 76 78 76 78 50V-48Z', colour) +
  path('M40-40V66C64 62 78 58 78 50V-48Z', darker(colour, 0.1)) +
  path('M-78-14V34C-78 60 78 60 78 34V-14C78 12-78 12-78-14Z', cream) +
  at(0, 28, art) +
  ellipse(0, -48, 78, 24, '#e6ebee') +
  ellipse(0, -50, 66, 18, '#cfd6da') +
  ellipse(0, -48, 60, 15, '#dde3e6') +
  path('M-14-52C-14-60 16-60 16-52S6-44 0-44-14-46-14-52Z', 'none', 'stroke="#aeb8be" stroke-width="5"')

export const fish = (colour: string, size = 1) =>
  at(
    0,
    0,
    path('M-58 0C-36-34 18-34 44 0C18 34-36 34-58 0Z', colour) +
      path('M36 0L68-26V26Z', darker(colour, 0.12)) +
      circle(-30, -6, 5, '#4b3640') +
      stroke('M-8-16Q4 0-8 16', lighter(colour, 0.5), 5),
    { turn: -10, size },
  )

export const drumstick = (size = 1) =>
  at(
    0,
    0,
    circle(53, 40, 9, '#f3e4cb') +
      circle(46, 51, 9, '#f3e4cb') +
      stroke('M24 22L48 44', '#f3e4cb', 12) +
      ellipse(-8, -8, 44, 36, '#dc8d4e', 'transform="rotate(38 -8 -8)"') +
      stroke('M-36-14C-30-34-8-42 8-34', '#f3c08f', 8),
    { size },
  )

const steakShape = 'M-50 6C-54-40 0-50 34-30C62-12 50 34 14 38C-16 42-46 40-50 6Z'
export const steak = () =>
  path(steakShape, '#d9776a') + stroke(steakShape, '#fbe0d2', 9) + circle(10, -4, 10, '#fbe0d2') + stroke('M-28 10Q-16-14 -4 16', '#f3c2b4', 6)

export const leaf = (colour: string, size = 1) =>
  at(
    0,
    4,
    path('M0 44C-46 20-40-30 0-52C40-30 46 20 0 44Z', colour) +
      stroke('M0 50V-30M0 6L-18-10M0 6L18-10M0 26L-20 10M0 26L20 10', lighter(colour, 0.45), 4),
    { size },
  )

export const chew = (colour: string, size = 1) =>
  at(0, 0, stroke('M-54 0H54', colour, 34) + both(circle(-62, -16, 24, colour) + circle(-62, 16, 24, colour)), { size })
