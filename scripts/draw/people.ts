import { both, circle, darker, ellipse, faint, glow, lighter, path, stroke, times, within } from './shapes.ts'

const ink = '#4b3640'

export interface Person {
  skin: string
  hair: string
  clothes: string
  style: 'bob' | 'long' | 'short' | 'bun' | 'curly' | 'cap' | 'grey' | 'fringe' | 'tails'
  hasGlasses?: boolean
  hasBeard?: boolean
  isLaughing?: boolean
}

const face = 'M0-78C44-78 66-48 66-8C66 40 36 70 0 70C-36 70-66 40-66-8C-66-48-44-78 0-78Z'

function hairBehind({ style, hair }: Person): string {
  switch (style) {
    case 'bob':
      return path('M0-98C66-98 90-50 88 10C88 50 80 66 66 70H-66C-80 66-88 50-88 10C-90-50-66-98 0-98Z', hair)
    case 'long':
      return path('M0-98C70-98 92-50 90 20C92 80 104 130 90 170H-90C-104 130-92 80-90 20C-92-50-70-98 0-98Z', hair)
    case 'bun':
      return circle(0, -116, 34, hair) + path('M0-96C60-96 80-50 76 0H-76C-80-50-60-96 0-96Z', hair)
    case 'tails':
      return (
        both(ellipse(-94, 36, 26, 56, hair) + circle(-84, -14, 10, '#f08a8a')) + path('M0-96C60-96 80-50 76 0H-76C-80-50-60-96 0-96Z', hair)
      )
    case 'curly':
      return (
        times(13, (index) =>
          circle(Math.cos(Math.PI * (0.9 + index / 10.8)) * 76, -8 + Math.sin(Math.PI * (0.9 + index / 10.8)) * 74, 32, hair),
        ) + circle(0, -50, 60, hair)
      )
    default:
      return path('M0-94C58-94 78-50 74 0H-74C-78-50-58-94 0-94Z', hair)
  }
}

function hairInFront({ style, hair, clothes }: Person): string {
  switch (style) {
    case 'bob':
    case 'fringe':
      return path('M-72-10C-80-70-40-100 0-100C40-100 80-70 72-10C66-30 60-36 54-40C20-34-30-34-54-40C-62-34-68-26-72-10Z', hair)
    case 'long':
    case 'tails':
      return path('M-70 0C-82-70-40-100 0-100C40-100 82-70 70 0C60-40 30-60 6-74C-20-54-54-40-70 0Z', hair)
    case 'bun':
      return path('M-70-6C-78-66-40-96 0-96C40-96 78-66 70-6C64-40 40-62 0-64C-40-62-64-40-70-6Z', hair)
    case 'curly':
      return times(6, (index) => circle(-50 + index * 20, -68 + Math.abs(index - 2.5) * 5, 22, hair))
    case 'cap':
      return (
        path('M-72-34C-72-86-40-106 0-106C40-106 72-86 72-34Z', clothes) +
        path('M-76-36C-30-50 40-52 108-30C110-22 100-18 88-20C40-32-30-30-76-24Z', darker(clothes, 0.2)) +
        circle(0, -106, 7, darker(clothes, 0.2))
      )
    default:
      return path('M-72-6C-84-70-50-106 4-104C56-104 82-66 72-6C64-20 62-34 56-48C30-40-10-44-30-60C-40-44-60-40-72-6Z', hair)
  }
}

/** Draws a person's head and shoulders around (0, 0). */
export function person(look: Person): string {
  const { skin, clothes, hair, hasGlasses, hasBeard, isLaughing } = look
  const shoulders = 'M-30 60H30C34 92 60 96 92 108C128 122 138 160 140 220H-140C-138 160-128 122-92 108C-60 96-34 92-30 60Z'
  const eyes = isLaughing
    ? both(stroke('M-40 0Q-28-15-16 0', ink, 5.5))
    : both(ellipse(-28, -2, 7.5, 9, '#3a2a30') + circle(-31, -6, 2.8, '#fff'))
  return (
    hairBehind(look) +
    path(shoulders, clothes) +
    within(
      shoulders,
      path('M-30 50H30C34 104 20 118 0 118C-20 118-34 104-30 50Z', darker(skin, 0.08)) +
        path('M-44 88C-30 130 30 130 44 88L66 98C50 156-50 156-66 98Z', lighter(clothes, 0.35)),
    ) +
    both(ellipse(-66, 2, 12, 17, darker(skin, 0.06))) +
    path(face, skin) +
    within(face, glow(40, 66, 90, '#b0503c', 0.2) + (hasBeard ? path('M-70 10C-50 30-30 26 0 26C30 26 50 30 70 10V80H-70Z', hair) : '')) +
    eyes +
    both(stroke('M-40-22Q-28-29-17-23', darker(hair, 0.1), 4.5)) +
    both(ellipse(-44, 20, 13, 8, '#f27f6f', 'opacity=".36"')) +
    stroke('M-3 12Q0 17 5 13', darker(skin, 0.3), 4) +
    (isLaughing
      ? path('M-18 32Q0 38 18 32Q14 54 0 54Q-14 54-18 32Z', '#c9565a') + path('M-12 35Q0 39 12 35L10 41H-10Z', '#fff')
      : stroke('M-14 34Q0 46 14 34', hasBeard ? '#f6d9c9' : '#a8524e', 4.5)) +
    hairInFront(look) +
    (hasGlasses
      ? both(circle(-28, -2, 20, 'none', `stroke="${ink}" stroke-width="4.5"`) + faint(circle(-28, -2, 18, '#fff'), 0.18)) +
        stroke('M-8-4Q0-9 8-4', ink, 4.5)
      : '') +
    (hair === '#d8d4d0' ? faint(both(stroke('M-46 4L-54 8M-46 8L-53 14', darker(skin, 0.3), 2.6)), 0.7) : '')
  )
}
