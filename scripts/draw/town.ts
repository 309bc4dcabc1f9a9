import { at, between, box, darker, ellipse, glow, lighter, path, type Random, stroke, times } from './shapes.ts'

export function skyline(w: number, y: number, colour: string, lit: string, random: Random, tall = 260): string {
  let x = -20
  let houses = ''
  while (x < w) {
    const [width, height] = [between(random, 54, 110), between(random, tall * 0.4, tall)]
    houses += box(x, y - height, width + 1, height, random() > 0.5 ? colour : lighter(colour, 0.08), 4)
    for (let row = 0; row < height / 36 - 1; row++)
      for (let column = 0; column < Math.floor(width / 26); column++)
        if (random() > 0.45) houses += box(x + 12 + column * 24, y - height + 16 + row * 34, 11, 16, lit, 2, 'opacity=".8"')
    x += width
  }
  return houses
}

export const streetLamp = (x: number, y: number, size: number) =>
  at(
    x,
    y,
    glow(0, -330, 190, '#ffdf93', 0.7) +
      stroke('M0 0V-300', '#4a4a5e', 10) +
      path('M-26-310H26L34-360H-34Z', '#ffe8a6') +
      path('M-40-360H40L0-390Z', '#4a4a5e') +
      box(-16, -14, 32, 14, '#4a4a5e', 4),
    { size },
  )

export const bench = (x: number, y: number, size: number, colour: string) =>
  at(
    x,
    y,
    ellipse(0, 2, 170, 12, '#3b2440', 'opacity=".13"') +
      stroke('M-120 0V-150M120 0V-150', '#5e5a66', 11) +
      times(3, (index) => box(-150, -160 + index * 28, 300, 20, colour, 6)) +
      box(-156, -72, 312, 22, darker(colour, 0.1), 6),
    { size },
  )

export const umbrella = (x: number, y: number, size: number, colour: string) =>
  at(
    x,
    y,
    stroke('M0 0L24-300', '#f5e7cf', 10) +
      at(
        24,
        -300,
        path('M-170 60C-160-60 160-60 170 60Q128 30 85 60Q42 30 0 60Q-42 30-85 60Q-128 30-170 60Z', colour) +
          path('M-85 60C-70-40-20-40 0-30C20-40 70-40 85 60Q42 30 0 60Q-42 30-85 60Z', '#fffaf0'),
        { turn: 5 },
      ),
    { size },
  )

export const tent = (x: number, y: number, size: number, colour: string) =>
  at(
    x,
    y,
    ellipse(0, 2, 230, 16, '#3b2440', 'opacity=".16"') +
      path('M-210 0L0-260L210 0Z', colour) +
      path('M0-260L210 0H90Z', darker(colour, 0.12)) +
      path('M0-210L-84 0H84Z', '#ffe4a0') +
      path('M0-210L-84 0H-50Q-14-90 0-210Z', lighter(colour, 0.3)) +
      path('M0-210L84 0H50Q14-90 0-210Z', lighter(colour, 0.2)),
    { size },
  )

export const fire = (x: number, y: number, size: number) =>
  at(
    x,
    y,
    glow(0, -40, 200, '#ffb45e', 0.6) +
      stroke('M-50 0L50-14M50 0L-50-14', '#7b5a48', 18) +
      path('M0-120C40-80 54-50 40-20Q0 0-40-20C-54-50-20-70 0-120Z', '#f58a3c') +
      path('M2-74C24-50 26-34 18-18Q0-8-18-18C-26-40-8-50 2-74Z', '#ffd35c'),
    { size },
  )
