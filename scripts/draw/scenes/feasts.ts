/*
 * Draws festive and seasonal scenes as SVG strings, with the animal placed by the cast callback
 * among decorations. Several scenes pass room a copy of the palette with the wall or floor
 * replaced, which leaves the caller's tone untouched for the other pieces. Scattered bits and some
 * poses come from the shared random source in the order the terms are written. That same order
 * decides what lies in front.
 */
import { pane, room, rug } from '../furniture.ts'
import { cloud, pine, sky, stars, sun } from '../nature.ts'
import { at, box, circle, ellipse, fading, faint, glow, mix, path, pickFrom, stroke, times } from '../shapes.ts'
import type { Scene } from '../stage.ts'
import { skyline } from '../town.ts'
import { balloon, bunting, cake, gift, lantern } from '../toys.ts'

/**
 * Each confetti piece takes x, y, colour and turn from random, in that order. A turn below 180 is
 * enough because a rectangle looks the same after half a circle. The confetti stays in the upper
 * 60 percent and is painted before the gift, the animal and the cake, so it never covers them.
 */
const birthday: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, { ...tone, wall: mix(tone.wall, '#ffe3da', 0.4) }, 0.74) +
  bunting(w, h * 0.05, tone) +
  balloon(w * 0.13, h * 0.3, tone.accent, h * 0.3) +
  balloon(w * 0.25, h * 0.24, '#f5cf63', h * 0.34) +
  balloon(w * 0.88, h * 0.29, tone.cloth, h * 0.3) +
  times(26, () =>
    at(random() * w, random() * h * 0.6, box(-6, -3, 12, 6, pickFrom(random, ['#ef8a7d', '#f5cf63', '#7fb0a6', '#8aa7c7']), 2), {
      turn: random() * 180,
    }),
  ) +
  gift(w * 0.14, h * 0.84, 1.2, tone.leaf, '#fffaf2') +
  cast(w * 0.46, h * 0.86, 1.36, 'sit', 'happy', { isParty: true }) +
  cake(w * 0.78, h * 0.92, tone.accent)

/**
 * The text needs y 38 below the diamond's centre because SVG places text by its baseline. Branches
 * fan out around index 2: the outer tips end at x = -88 and 88, y = -200, the middle one at y =
 * -260. Buds follow the same spread, so the last bud of the right branch sits at 86, -192, close
 * to its tip. The third orange is drawn last to rest over the lower two.
 */
const newYear: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, { ...tone, wall: '#f9dfc4', floor: '#c98a63' }, 0.76) +
  lantern(w * 0.17, h * 0.18, 1.15) +
  lantern(w * 0.83, h * 0.22, 0.95) +
  at(w * 0.5, h * 0.2, box(-72, -72, 144, 144, '#d8473c', 4), { turn: 45 }) +
  `<text x="${w * 0.5}" y="${h * 0.2 + 38}" font-size="106" text-anchor="middle" font-family="Noto Serif CJK SC" font-weight="700" fill="#f7d27a">福</text>` +
  at(
    w * 0.9,
    h * 0.82,
    path('M-36 0L-28-90H28L36 0Z', '#e6eef0') +
      times(
        5,
        (index) =>
          stroke(`M0-90Q${(index - 2) * 30}-180 ${(index - 2) * 44} ${-260 + Math.abs(index - 2) * 30}`, '#8a6450', 6) +
          times(4, (bud) =>
            circle((index - 2) * (16 + bud * 9), -150 - bud * 30 + Math.abs(index - 2) * bud * 8, 10, bud % 2 ? '#f08a8a' : '#ffb8b0'),
          ),
      ),
  ) +
  cast(w * 0.46, h * 0.88, 1.4, 'sit', 'happy', { scarf: '#d8473c' }) +
  at(
    w * 0.8,
    h * 0.93,
    times(
      3,
      (index) =>
        circle([-34, 34, 0][index] ?? 0, [-30, -30, -78][index] ?? 0, 34, index === 2 ? '#f7a43e' : '#f39532') +
        path(`M${[-34, 34, 0][index]} ${[-62, -62, -110][index]}q14-14 24-4q-10 10-24 4Z`, '#6f9f5c'),
    ),
  ) +
  times(14, () => circle(random() * w, random() * h * 0.7, 4, '#f2b04c', 'opacity=".6"'))

const christmas: Scene = ({ w, h, tone, random, cast }) => {
  // The bulbs use no random values, so building them ahead of the return leaves the sequence for
  // stars and pose unchanged. They must still be joined after the pine to show on top of it.
  const bulbs = times(22, (index) => {
    // Four bulbs to a row, so 22 bulbs make five full rows and a sixth with two.
    const row = Math.floor(index / 4)
    // Rows widen downwards like the tree: offsets are -30, -10, 10 and 30 in the first row and
    // step by 110 in the last. Bulb 9 is row 2, column 1, hence 28 left of the trunk line at
    // 0.43h. Colour follows the column, not the row.
    return circle(
      w * 0.74 + ((index % 4) - 1.5) * (20 + row * 18),
      h * 0.26 + row * h * 0.085,
      10,
      ['#f5cf63', '#ef6f62', '#8ec5e8', '#fffaf2'][index % 4] ?? '#fff',
    )
  })
  return (
    room(w, h, { ...tone, wall: mix('#b9c9bd', tone.wall, 0.4) }, 0.76) +
    pane(w * 0.08, h * 0.1, w * 0.32, h * 0.3, box(0, 0, w, h, '#5f739b') + stars(w * 0.32, h * 0.3, random, 30)) +
    glow(w * 0.74, h * 0.5, 380, '#ffe6a6', 0.5) +
    pine(w * 0.74, h * 0.82, Math.min(2.5, h / 390), '#5d8f70') +
    bulbs +
    at(w * 0.74, h * 0.2, path('M0-34L9-11L33-10L14 5L21 28L0 14L-21 28L-14 5L-33-10L-9-11Z', '#ffd35c')) +
    gift(w * 0.88, h * 0.9, 1.2, '#d96a5c', '#f7e2b0') +
    rug(w * 0.4, h * 0.91, w * 0.36, h * 0.06, '#d98a78') +
    cast(w * 0.38, h * 0.92, 1.34, pickFrom(random, ['sit', 'loaf']), 'happy', { scarf: '#c8483f' })
  )
}

/**
 * The fan turns its four blades around its hub at -290, and the last ring is drawn over them as
 * the guard. The melon is three half discs of radius 86, 76 and 68 sharing one centre, painted
 * largest first so each leaves a rim showing. The seeds alternate between two heights within the
 * smallest.
 */
const summer: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, { ...tone, wall: '#d5ecec' }, 0.66) +
  pane(
    w * 0.08,
    h * 0.08,
    w * 0.34,
    h * 0.3,
    fading(['#86cbe8', '#e2f4ee'], (fill) => box(0, 0, w, h, fill)) + sun(w * 0.22, 60, 26) + cloud(w * 0.14, 130, 0.6),
  ) +
  at(
    w * 0.8,
    h * 0.72,
    stroke('M0 0V-230', '#fffaf2', 16) +
      ellipse(0, 0, 70, 14, '#fffaf2') +
      circle(0, -290, 100, '#fffaf2') +
      circle(0, -290, 88, '#cfe6ec') +
      times(4, (index) => at(0, -290, path('M0 0C-40-20-40-70 0-80C20-60 16-20 0 0Z', tone.cloth), { turn: index * 90 + 20 })) +
      circle(0, -290, 15, tone.accent) +
      circle(0, -290, 96, 'none', 'stroke="#fffaf2" stroke-width="7"'),
  ) +
  ellipse(w * 0.5, h * 0.88, w * 0.46, h * 0.09, '#e8d8a8') +
  faint(
    times(7, (index) => stroke(`M${w * 0.1} ${h * (0.83 + index * 0.016)}H${w * 0.9}`, '#c9b27a', 3)),
    0.5,
  ) +
  cast(w * 0.44, h * 0.88, 1.3, pickFrom(random, ['loaf', 'sit', 'curled'])) +
  at(
    w * 0.8,
    h * 0.95,
    path('M-86-60A86 86 0 0 0 86-60Z', '#5f9f5c') +
      path('M-76-60A76 76 0 0 0 76-60Z', '#fff3dc') +
      path('M-68-60A68 68 0 0 0 68-60Z', '#ee6f68') +
      times(6, (index) => ellipse(-42 + index * 17, -40 + (index % 2) * 16, 4, 6, '#4b3640')),
  )

/**
 * The ground box starts at 0.72h, the line the skyline is given, so both have to move together.
 * The sine only varies the lantern heights, between 0.15h and 0.25h. The string sags to 0.16h in
 * the middle and is painted over the lanterns.
 */
const festival: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#2d3560', '#6b4f7e', '#d98a7a']) +
  stars(w, h * 0.3, random) +
  times(7, (index) => lantern(w * (0.06 + index * 0.148), h * (0.2 + Math.sin(index * 1.2) * 0.05), 0.66)) +
  stroke(`M0 ${h * 0.12}Q${w * 0.5} ${h * 0.2} ${w} ${h * 0.12}`, '#e3b04b', 5) +
  skyline(w, h * 0.72, '#4a3f68', '#ffd98a', random, h * 0.26) +
  box(0, h * 0.72, w, h * 0.28, '#5a4668') +
  faint(ellipse(w * 0.5, h * 0.9, w * 0.4, 60, '#ffb46b'), 0.35) +
  cast(w * 0.5, h * 0.9, 1.32, 'sit', 'happy', { scarf: tone.accent })

export const feasts = { birthday, newYear, christmas, summer, festival }
