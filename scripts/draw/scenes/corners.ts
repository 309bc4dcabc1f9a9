/*
 * Draws indoor scenes, each as one string of SVG markup built by joining shape strings with +. A
 * scene receives the canvas size, a palette, a random source and a cast callback that draws the
 * animal. Later pieces paint over earlier ones, so whatever should hide the animal's lower half
 * has to follow the cast call. Terms also run left to right and share one random source, so moving
 * a term that draws from it changes what the later ones get. Positions are mostly fractions of w
 * and h, mixed with fixed sizes.
 */
import { frame, lamp, mug, pane, plant, room, rug, shelf } from '../furniture.ts'
import { cloud, moon, stars } from '../nature.ts'
import { at, both, box, circle, darker, ellipse, fading, faint, glow, lighter, mix, path, pickFrom, stroke, times } from '../shapes.ts'
import type { Scene } from '../stage.ts'
import { ball, mouse, yarn } from '../toys.ts'

/**
 * The carton is painted in two halves around the animal: left flap and back strip first, then
 * cast, then the right flap and the front panel. The front panel starts at edge + 8, above the
 * cast anchor at edge + 14, which is what makes the animal look out of the box instead of standing
 * before it.
 */
const carton: Scene = ({ w, h, tone, random, cast }) => {
  const [edge, middle] = [h * 0.66, w * 0.5]
  // Half the carton's width, capped so that a wide canvas doesn't stretch it: w = 600 gives 216, w
  // = 1000 gives 280. The flaps reach 1.34 times this far from the middle, at most 0.4824w, so
  // they stay within the canvas sides.
  const wide = Math.min(w * 0.36, 280)
  return (
    room(w, h, tone, 0.7) +
    shelf(w * 0.54, h * 0.24, w * 0.4, tone, random) +
    plant(w * 0.12, h * 0.76, 1.1, tone, random) +
    ellipse(middle, h * 0.93, wide * 1.25, 22, '#3b2440', 'opacity=".16"') +
    path(
      `M${middle - wide} ${edge}L${middle - wide * 1.34} ${edge + 76}L${middle - wide * 1.24} ${edge + 96}L${middle - wide} ${edge + 30}Z`,
      '#c8955f',
    ) +
    box(middle - wide, edge - 26, wide * 2, 60, '#a87747') +
    cast(middle, edge + 14, 1.36, 'peek') +
    path(
      `M${middle + wide} ${edge}L${middle + wide * 1.34} ${edge + 70}L${middle + wide * 1.2} ${edge + 92}L${middle + wide} ${edge + 30}Z`,
      '#d9a873',
    ) +
    box(middle - wide, edge + 8, wide * 2, h * 0.93 - edge - 8, '#e0b27c', 5) +
    path(`M${middle - wide} ${edge + 8}H${middle + wide}V${edge + 60}H${middle - wide}Z`, '#4b2038', 'opacity=".07"') +
    box(middle - 30, edge + 8, 60, 110, '#f3d9ae') +
    at(middle + wide * 0.62, h * 0.86, stroke('M-20 0V-40M-32-28L-20-42L-8-28M16 0V-40M4-28L16-42L28-28', '#b98350', 6)) +
    mouse(w * 0.86, h * 0.95, '#9aa6b8')
  )
}

const tower: Scene = ({ w, h, tone, random, cast }) => {
  const [top, middle] = [h * 0.56, w * 0.5]
  // Draws a wrapped post 40 units wide with a slanted stroke every 18 units. Flooring the count
  // keeps the last stroke on the post: from 560 to 900 there are 18 strokes, and the last ends at
  // 880. The platforms and base are painted after both posts and cover their ends.
  const rope = (x: number, from: number, to: number) =>
    box(x - 20, from, 40, to - from, '#e3c79b') +
    times(Math.floor((to - from) / 18), (index) =>
      stroke(`M${x - 20} ${from + 8 + index * 18}L${x + 20} ${from + 14 + index * 18}`, '#c9a877', 4),
    )
  return (
    room(w, h, tone, 0.8) +
    frame(w * 0.18, h * 0.2, 130, 160, tone, random) +
    pane(w * 0.6, h * 0.08, w * 0.3, h * 0.22, fading(['#b8e0ee', '#f6efd8'], (fill) => box(0, 0, w, h, fill)) + cloud(w * 0.15, 70, 0.7)) +
    rope(middle, top, h * 0.9) +
    rope(w * 0.76, h * 0.7, h * 0.9) +
    box(middle - 200, top, 400, 38, tone.cloth, 19) +
    box(w * 0.62, h * 0.7, w * 0.28, 30, tone.accent, 15) +
    box(w * 0.16, h * 0.89, w * 0.72, 36, tone.cloth, 16) +
    box(w * 0.17, h * 0.75, w * 0.24, h * 0.14, lighter(tone.accent, 0.2), 20) +
    circle(w * 0.29, h * 0.825, 44, darker(tone.accent, 0.4)) +
    stroke(`M${w * 0.84} ${h * 0.73}V${h * 0.79}`, '#9aa6b8', 4) +
    ball(w * 0.84, h * 0.81, 17, tone.leaf) +
    cast(middle, top + 6, 1.24, pickFrom(random, ['sit', 'loaf', 'curled']))
  )
}

const desk: Scene = ({ w, h, tone, random, cast }) => {
  const top = h * 0.76
  const night = mix(tone.wall, '#3f4a70', 0.72)
  // This scene paints its own wall instead of calling room. The animal and the laptop come before
  // the desk top, so the desk covers whatever hangs below top, such as the last 4 units of the
  // laptop base. Inside at, y is 0 on the desk and negative upwards. The screen lines start at x =
  // -76 and end at the listed x, so the first is 116 long and the last 66.
  return (
    fading([darker(night, 0.1), night], (fill) => box(0, 0, w, h, fill)) +
    pane(
      w * 0.08,
      h * 0.08,
      w * 0.34,
      h * 0.28,
      box(0, 0, w, h, '#2c3558') + stars(w * 0.34, h * 0.2, random, 14) + moon(w * 0.24, h * 0.08, 24),
    ) +
    shelf(w * 0.52, h * 0.26, w * 0.42, { ...tone, floor: '#8d7a78' }, random) +
    glow(w * 0.8, top - 190, 360, '#ffdf9a', 0.55) +
    cast(w * 0.38, top + 4, 1.26, pickFrom(random, ['loaf', 'curled', 'sit'])) +
    at(
      w * 0.74,
      top,
      path('M-120-10L-100-150H90L110-10Z', '#c9cfdb') +
        path('M-108-20L-92-140H82L98-20Z', '#6e86b8') +
        times(4, (index) => stroke(`M-76 ${-116 + index * 24}H${[40, 10, 56, -10][index]}`, '#dfe7f7', 6)) +
        box(-150, -12, 300, 16, '#aeb6c6', 7),
    ) +
    box(0, top, w, 40, '#b98763') +
    box(0, top + 40, w, h - top - 40, '#946a4e') +
    mug(w * 0.1, top, tone.accent) +
    at(w * 0.95, top, stroke('M0 0V-120L-50-190', '#3d405c', 9) + path('M-90-170L-30-220L-16-176L-66-140Z', tone.accent))
  )
}

const basket: Scene = ({ w, h, tone, random, cast }) => {
  const [edge, middle] = [h * 0.72, w * 0.5]
  // Half the basket's width, which stops growing once w reaches 750. The rim, the lining, the
  // front and the weave all derive from it, so they keep fitting together when it changes.
  const wide = Math.min(w * 0.36, 270)
  // Rim and lining go behind the animal, the woven front goes over it. Each weave row is 0.035 of
  // wide narrower per side than the row above, following the front's taper from wide to 0.84 of
  // wide: the half-widths run 0.97, 0.935, 0.9 and 0.865. Naming 'curled' twice gives it two of
  // the three slots in the pick.
  return (
    room(w, h, tone, 0.64) +
    plant(w * 0.86, h * 0.7, 1.1, tone, random) +
    frame(w * 0.26, h * 0.22, 170, 200, tone, random) +
    rug(middle, h * 0.9, w * 0.46, h * 0.08, lighter(tone.cloth, 0.2)) +
    ellipse(middle, edge, wide, 44, '#9c7349') +
    at(middle, edge - 4, ellipse(0, 0, wide * 0.9, 34, '#fff5e6')) +
    cast(middle, edge + 22, 1.3, pickFrom(random, ['curled', 'peek', 'curled'])) +
    path(
      `M${middle - wide} ${edge}Q${middle} ${edge + 60} ${middle + wide} ${edge}L${middle + wide * 0.84} ${h * 0.92}Q${middle} ${h * 0.96} ${middle - wide * 0.84} ${h * 0.92}Z`,
      '#cf9f68',
    ) +
    faint(
      times(4, (index) =>
        stroke(
          `M${middle - wide * (0.97 - index * 0.035)} ${edge + 22 + index * 36}Q${middle} ${edge + 78 + index * 33} ${middle + wide * (0.97 - index * 0.035)} ${edge + 22 + index * 36}`,
          '#a87747',
          8,
          'stroke-dasharray="30 16"',
        ),
      ),
      0.8,
    ) +
    yarn(w * 0.14, h * 0.9, 40, tone.accent)
  )
}

const library: Scene = ({ w, h, tone, random, cast }) => {
  const wood = darker(tone.floor, 0.22)
  // Three shelves at 0.2h, 0.4h and 0.6h fill the space between the side posts, and each call
  // takes further values from random, so their contents need not match. The wide box from 0.66h to
  // 0.86h is painted later and covers what lies behind it. The books stack without gaps because
  // each box ends where the one below begins: -26, -50, -70.
  return (
    box(0, 0, w, h, mix(wood, '#4b2038', 0.25)) +
    times(3, (index) => shelf(w * 0.06, h * (0.2 + index * 0.2), w * 0.88, { ...tone, floor: wood }, random)) +
    box(0, 0, w * 0.05, h, wood) +
    box(w * 0.95, 0, w * 0.05, h, wood) +
    glow(w * 0.5, h * 0.6, 420, '#ffe1a6', 0.3) +
    box(0, h * 0.86, w, 30, lighter(wood, 0.2)) +
    box(0, h * 0.86 + 30, w, h * 0.14, wood) +
    box(w * 0.04, h * 0.66, w * 0.92, h * 0.2, mix(wood, '#4b2038', 0.35)) +
    cast(w * 0.46, h * 0.865, 1.28, pickFrom(random, ['loaf', 'sit', 'curled'])) +
    at(
      w * 0.86,
      h * 0.86,
      box(-60, -26, 120, 26, tone.accent, 4) + box(-50, -50, 104, 24, tone.cloth, 4) + box(-56, -70, 96, 20, '#f5dfb8', 4),
    )
  )
}

/**
 * The blanket is two shapes with the animal between them. The front one is lighter and reaches
 * 0.01w further out on both sides, so it overlaps the back shape's edges. Pose stays 'peek', since
 * the lower body is covered; only the eyes are picked at random.
 */
const blanket: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, tone, 0.6) +
  pane(
    w * 0.56,
    h * 0.08,
    w * 0.34,
    h * 0.3,
    box(0, 0, w, h, '#6f83ad') + stars(w * 0.34, h * 0.3, random, 18) + moon(w * 0.1, 70, 22),
    tone.cloth,
  ) +
  lamp(w * 0.12, h * 0.66, 1, tone) +
  box(0, h * 0.62, w, h * 0.4, lighter(tone.cloth, 0.35)) +
  faint(ellipse(w * 0.5, h * 0.93, w * 0.42, 26, '#3b2440'), 0.14) +
  path(
    `M${w * 0.14} ${h * 0.92}C${w * 0.1} ${h * 0.66} ${w * 0.3} ${h * 0.56} ${w * 0.5} ${h * 0.56}S${w * 0.9} ${h * 0.66} ${w * 0.86} ${h * 0.92}Q${w * 0.5} ${h * 0.97} ${w * 0.14} ${h * 0.92}Z`,
    tone.accent,
  ) +
  cast(w * 0.5, h * 0.8, 1.3, 'peek', pickFrom(random, ['asleep', 'open', 'happy'])) +
  path(
    `M${w * 0.13} ${h * 0.9}C${w * 0.2} ${h * 0.74} ${w * 0.36} ${h * 0.82} ${w * 0.5} ${h * 0.82}S${w * 0.8} ${h * 0.74} ${w * 0.87} ${h * 0.9}Q${w * 0.5} ${h * 0.99} ${w * 0.13} ${h * 0.9}Z`,
    lighter(tone.accent, 0.14),
  ) +
  faint(
    times(5, (index) => stroke(`M${w * (0.22 + index * 0.14)} ${h * 0.86}q14 26 0 46`, '#fff', 7)),
    0.4,
  )

const backpack: Scene = ({ w, h, tone, random, cast }) => {
  const [x, edge] = [w * 0.5, h * 0.56]
  const cloth = tone.accent
  // Handle and dark opening first, then the animal, then the front cloth, whose upper edge dips to
  // edge + 45 in the middle. The bag is a fixed 448 units wide at its broadest, so unlike the
  // carton it does not shrink with a narrow canvas.
  return (
    room(w, h, tone, 0.72) +
    frame(w * 0.2, h * 0.2, 140, 170, tone, random) +
    plant(w * 0.88, h * 0.78, 1.15, tone, random) +
    ellipse(x, h * 0.94, 260, 20, '#3b2440', 'opacity=".16"') +
    stroke(`M${x - 60} ${edge - 20}C${x - 60} ${edge - 90} ${x + 60} ${edge - 90} ${x + 60} ${edge - 20}`, darker(cloth, 0.25), 18) +
    box(x - 200, edge - 20, 400, 90, darker(cloth, 0.4), 50) +
    cast(x, edge + 16, 1.3, 'peek') +
    path(
      `M${x - 204} ${edge + 20}Q${x} ${edge + 70} ${x + 204} ${edge + 20}L${x + 224} ${h * 0.88}Q${x + 220} ${h * 0.94} ${x + 160} ${h * 0.94}H${x - 160}Q${x - 220} ${h * 0.94} ${x - 224} ${h * 0.88}Z`,
      cloth,
    ) +
    box(x - 130, h * 0.76, 260, h * 0.15, lighter(cloth, 0.2), 26) +
    stroke(`M${x - 108} ${h * 0.79}H${x + 108}`, darker(cloth, 0.2), 6) +
    circle(x + 150, h * 0.72, 22, '#fffaf2') +
    at(x + 150, h * 0.72, ellipse(0, 4, 9, 7, cloth) + both(circle(-9, -5, 4, cloth) + circle(-3, -10, 4, cloth)))
  )
}

/** Animals in a photographer's studio, in front of one of four backdrops. */
const studio: Scene = ({ w, h, tone, random, cast }) => {
  // Picks the backdrop before anything else is drawn: a random value of 0.6 becomes 2.4 and then
  // 2, the dots. Values below 1 keep the result within 0 to 3.
  const kind = Math.floor(random() * 4)
  // Kind 0 is an arch whose radius, 0.36w, is half its 0.72w span, so the top is an exact
  // semicircle. Kind 1 rings a disc with 16 bars, 22.5 degrees apart to close the circle. Kind 2
  // sets dots six to a row and shifts odd rows by half a step; 40 dots leave four in the last row.
  // Kind 3, the fallback, grows eight stems of four leaf pairs, each pair 90 units higher and
  // lighter than the one before.
  const back =
    kind === 0
      ? path(`M${w * 0.14} ${h}V${h * 0.46}A${w * 0.36} ${w * 0.36} 0 0 1 ${w * 0.86} ${h * 0.46}V${h}Z`, lighter(tone.accent, 0.3))
      : kind === 1
        ? circle(w * 0.5, h * 0.46, Math.min(w, h) * 0.42, lighter(tone.cloth, 0.1)) +
          times(16, (index) => at(w * 0.5, h * 0.46, box(-7, -Math.min(w, h) * 0.5, 14, 34, tone.cloth, 7), { turn: index * 22.5 }))
        : kind === 2
          ? times(40, (index) =>
              circle(
                ((index % 6) + (Math.floor(index / 6) % 2) * 0.5) * (w / 5.4),
                Math.floor(index / 6) * (h / 6),
                17,
                lighter(tone.accent, 0.35),
              ),
            )
          : times(8, (index) =>
              at(
                w * (0.02 + index * 0.14),
                h * 0.98,
                times(4, (leaf) =>
                  at(
                    0,
                    -leaf * 90,
                    path('M0 0C-50-14-66-60-60-90C-24-80 2-44 0 0Z', lighter(tone.leaf, 0.15 + leaf * 0.12)) +
                      path('M0-30C50-44 66-90 60-120C24-110-2-74 0-30Z', lighter(tone.leaf, 0.2 + leaf * 0.12)),
                  ),
                ),
              ),
            )
  // The scale follows the shorter side, so the bust keeps its proportion to the canvas in portrait
  // and landscape alike: a shorter side of 770 gives 2.
  return (
    fading([lighter(tone.wall, 0.2), darker(tone.wall, 0.03)], (fill) => box(0, 0, w, h, fill)) +
    back +
    cast(w * 0.5, h * 0.62, Math.min(w, h) / 385, 'bust')
  )
}

/**
 * The shorthand keys come from the constant names, so renaming a scene also renames its key in
 * this record.
 */
export const corners = { carton, tower, desk, basket, library, blanket, backpack, studio }
