/*
 * Draws scenes around the house as SVG strings, usually starting from room and adding furniture
 * before the animal. Pieces that touch each other share a measured line, such as a seat, a sill or
 * a counter height, so moving one means moving its partners. Window views are written in
 * coordinates that start at the pane's own corner. Quilts, toys or dust painted after the cast
 * call lie in front of the animal.
 */
import { cushion, frame, lamp, mug, pane, plant, room, rug, shelf } from '../furniture.ts'
import { cloud } from '../nature.ts'
import { at, between, box, circle, darker, ellipse, fading, faint, glow, lighter, mix, path, pickFrom, stroke, times } from '../shapes.ts'
import type { Scene } from '../stage.ts'
import { skyline } from '../town.ts'
import { ball, bowl, mouse, yarn } from '../toys.ts'

const sofa: Scene = ({ w, h, tone, random, cast }) => {
  // Everything on the sofa is measured from this line, so changing it moves the whole piece
  // together.
  const seat = h * 0.78
  const cloth = tone.cloth
  // Built from back to front: backrest, two back cushions with a gap of 0.005w, loose cushions,
  // seat, then the arms over the seat's ends. The left arm starts slightly outside the canvas. All
  // parts shade the same cloth colour, which is what tells them apart.
  return (
    room(w, h, tone, 0.8) +
    frame(w * 0.24, h * 0.2, 130, 160, tone, random) +
    frame(w * 0.46, h * 0.17, 110, 110, tone, random) +
    lamp(w * 0.9, h * 0.84, 1.25, tone) +
    box(w * 0.04, seat - 220, w * 0.82, 280, darker(cloth, 0.08), 50) +
    box(w * 0.08, seat - 200, w * 0.37, 200, cloth, 34) +
    box(w * 0.455, seat - 200, w * 0.37, 200, cloth, 34) +
    cushion(w * 0.17, seat - 60, tone.accent, -12) +
    cushion(w * 0.76, seat - 56, lighter(tone.leaf, 0.35), 10) +
    box(w * 0.02, seat - 8, w * 0.86, 90, lighter(cloth, 0.12), 26) +
    box(w * 0.02, seat + 40, w * 0.86, 50, darker(cloth, 0.1), 20) +
    box(-w * 0.01, seat - 110, 78, 200, darker(cloth, 0.02), 34) +
    box(w * 0.82, seat - 110, 78, 200, darker(cloth, 0.02), 34) +
    cast(w * 0.46, seat + 12, 1.25, pickFrom(random, ['loaf', 'curled', 'sit']))
  )
}

const rain: Scene = ({ w, h, tone, random, cast }) => {
  const [x, y, width, height] = [w * 0.16, h * 0.1, w * 0.68, h * 0.58]
  // The view is built before the return, so the skyline and the drops use random ahead of the
  // plant and the pose. Moving it into the expression below would alter nothing only while no
  // random term stands before it.
  const view =
    fading(['#8fa6bd', '#c3d0da'], (fill) => box(0, 0, width, height, fill)) +
    skyline(width, height, '#7d93ab', '#ffe3a0', random, height * 0.6) +
    glow(width * 0.3, height * 0.8, 130, '#ffdf9a', 0.5) +
    times(46, () => {
      const [px, py] = [random() * width, random() * height]
      // Each drop leans 5 units left and falls 14 to 30, its length drawn after its position.
      return stroke(`M${px} ${py}l-5 ${between(random, 14, 30)}`, '#fff', 3, 'opacity=".6"')
    })
  // The sill's top is at 0.7h, just under the pane's lower edge at 0.68h; plant, mug and animal
  // all use that height so that they stand on it. 'back' is listed twice to favour looking out of
  // the window.
  return (
    room(w, h, { ...tone, wall: mix(tone.wall, '#b7c2d0', 0.35) }, 0.84) +
    pane(x, y, width, height, view, tone.cloth) +
    box(w * 0.06, h * 0.7, w * 0.88, 34, lighter(tone.floor, 0.5), 8) +
    box(w * 0.09, h * 0.7 + 34, w * 0.82, 14, '#4b2038', 4, 'opacity=".1"') +
    plant(w * 0.86, h * 0.7, 0.72, tone, random) +
    mug(w * 0.17, h * 0.7, tone.accent) +
    cast(w * 0.5, h * 0.7, 1.22, pickFrom(random, ['back', 'loaf', 'back']))
  )
}

const sunbeam: Scene = ({ w, h, tone, random, cast }) => {
  const view =
    fading(['#aeddf2', '#eaf6ee'], (fill) => box(0, 0, w * 0.5, h * 0.4, fill)) +
    cloud(w * 0.14, h * 0.1, 0.9) +
    cloud(w * 0.4, h * 0.2, 0.6) +
    circle(w * 0.1, h * 0.42, 80, tone.leaf) +
    circle(w * 0.3, h * 0.46, 100, darker(tone.leaf, 0.08))
  // The light patch starts at the pane's width, 0.28w to 0.74w, and spreads to 0.08w and 0.98w at
  // the bottom. It comes before plants, rug and animal, so it tints only the room. The dust specks
  // come last and float in front.
  return (
    room(w, h, tone, 0.66) +
    pane(w * 0.28, h * 0.09, w * 0.46, h * 0.34, view, lighter(tone.cloth, 0.3)) +
    faint(path(`M${w * 0.28} ${h * 0.45}H${w * 0.74}L${w * 0.98} ${h}H${w * 0.08}Z`, '#fff3c0'), 0.38) +
    plant(w * 0.12, h * 0.74, 1.15, tone, random) +
    plant(w * 0.9, h * 0.7, 0.85, tone, random) +
    rug(w * 0.52, h * 0.85, w * 0.38, h * 0.09, tone.accent) +
    cast(w * 0.52, h * 0.87, 1.3, pickFrom(random, ['curled', 'loaf', 'sit'])) +
    times(12, () => circle(w * between(random, 0.2, 0.9), h * between(random, 0.4, 0.8), 3, '#fff', 'opacity=".7"'))
  )
}

const meal: Scene = ({ w, h, tone, random, cast }) => {
  const ground = h * 0.66
  // The counter top overlaps the cupboard by 6 units, so no seam shows, and sticks out 10 on each
  // side. Mug and plant stand on its upper edge, ground - 266. The door line at 0.76w is the
  // cupboard's centre, with the knobs 0.03w to either side.
  return (
    room(w, h, tone, 0.66) +
    box(0, h * 0.2, w, 14, darker(tone.wall, 0.12)) +
    shelf(w * 0.08, h * 0.2, w * 0.42, tone, random) +
    box(w * 0.56, ground - 250, w * 0.4, 250, lighter(tone.cloth, 0.25), 8) +
    box(w * 0.56 - 10, ground - 266, w * 0.4 + 20, 22, '#fffaf2', 6) +
    stroke(`M${w * 0.76} ${ground - 230}V${ground - 16}`, darker(tone.cloth, 0.12), 5) +
    circle(w * 0.73, ground - 130, 7, tone.accent) +
    circle(w * 0.79, ground - 130, 7, tone.accent) +
    mug(w * 0.66, ground - 266, tone.accent) +
    plant(w * 0.86, ground - 266, 0.56, tone, random) +
    rug(w * 0.5, h * 0.87, w * 0.42, h * 0.08, lighter(tone.leaf, 0.4)) +
    cast(w * 0.44, h * 0.83, 1.32, pickFrom(random, ['sit', 'loaf', 'sit'])) +
    bowl(w * 0.66, h * 0.92, tone.accent) +
    bowl(w * 0.24, h * 0.93, tone.cloth, '#a9d4e6')
  )
}

const bed: Scene = ({ w, h, tone, random, cast }) => {
  const quilt = tone.cloth
  // The quilt follows the animal and covers it from about 0.65h down. The lighter fold repeats the
  // quilt's upper edge exactly, so a change to one curve has to be made in the other. The 18
  // motifs form three rows of six with the middle row shifted by half a step: at w = 540, index 7
  // lands at x = 170, y = 0.865h.
  return (
    room(w, h, tone, 0.7) +
    frame(w * 0.5, h * 0.15, 190, 140, tone, random) +
    lamp(w * 0.92, h * 0.72, 0.95, tone) +
    box(w * 0.05, h * 0.3, w * 0.9, h * 0.4, darker(tone.floor, 0.12), 44) +
    cushion(w * 0.28, h * 0.5, '#fffaf2', -4) +
    at(w * 0.28, h * 0.5, box(-110, -64, 220, 130, '#fffaf2', 40)) +
    at(w * 0.7, h * 0.5, box(-110, -64, 220, 130, '#f6ede2', 40)) +
    cast(w * 0.5, h * 0.66, 1.4, pickFrom(random, ['peek', 'curled', 'peek'])) +
    path(`M0 ${h * 0.67}Q${w * 0.25} ${h * 0.62} ${w * 0.5} ${h * 0.66}T${w} ${h * 0.65}V${h}H0Z`, quilt) +
    path(
      `M0 ${h * 0.67}Q${w * 0.25} ${h * 0.62} ${w * 0.5} ${h * 0.66}T${w} ${h * 0.65}V${h * 0.72}Q${w * 0.75} ${h * 0.69} ${w * 0.5} ${h * 0.73}T0 ${h * 0.74}Z`,
      lighter(quilt, 0.55),
    ) +
    times(18, (index) =>
      at(
        (((index % 6) + (index > 5 && index < 12 ? 0.5 : 0)) * w) / 5.4 + 20,
        h * 0.79 + Math.floor(index / 6) * h * 0.075,
        path('M0-14C6-4 14-4 14 4C14 12 4 12 0 18C-4 12-14 12-14 4C-14-4-6-4 0-14Z', lighter(quilt, 0.3)),
      ),
    )
  )
}

/**
 * Seen from above, so there is no room call: floorboards fill the canvas, with joints staggered in
 * a cycle of three rows. The animal's scale depends on height alone, 2 at h = 1300, while the rug
 * stretches with both sides.
 */
const carpet: Scene = ({ w, h, tone, random, cast }) =>
  box(0, 0, w, h, tone.floor) +
  faint(
    times(9, (index) =>
      stroke(
        `M0 ${(index * h) / 8}H${w}M${(index % 3) * w * 0.34 + 60} ${(index * h) / 8}V${((index + 1) * h) / 8}`,
        darker(tone.floor, 0.3),
        4,
      ),
    ),
    0.3,
  ) +
  at(
    w / 2,
    h / 2,
    ellipse(10, 16, w * 0.46, h * 0.42, '#3b2440', 'opacity=".12"') +
      ellipse(0, 0, w * 0.46, h * 0.42, lighter(tone.cloth, 0.2)) +
      ellipse(0, 0, w * 0.4, h * 0.365, 'none', 'stroke="#fffaf2" stroke-width="9" stroke-dasharray="4 22" stroke-linecap="round"') +
      ellipse(0, 0, w * 0.34, h * 0.3, lighter(tone.cloth, 0.42)),
  ) +
  cast(w * 0.5, h * 0.43, h / 650, 'belly', pickFrom(random, ['happy', 'asleep', 'wink'])) +
  mouse(w * 0.16, h * 0.2, '#9aa6b8') +
  ball(w * 0.84, h * 0.82, 40, tone.accent) +
  yarn(w * 0.12, h * 0.86, 32, tone.leaf)

/**
 * The parentheses around the toy choice are needed: + binds tighter than > and ?:, so without them
 * all the markup before it would become part of the condition and be lost. Its random value is
 * drawn after pose and mood, and only the chosen toy is built.
 */
const play: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, tone, 0.62) +
  frame(w * 0.72, h * 0.2, 170, 130, tone, random) +
  plant(w * 0.12, h * 0.68, 1.2, tone, random) +
  rug(w * 0.5, h * 0.84, w * 0.46, h * 0.13, lighter(tone.accent, 0.2)) +
  cast(w * 0.56, h * 0.86, 1.3, pickFrom(random, ['bow', 'run', 'bow']), pickFrom(random, ['happy', 'left', 'wide'])) +
  (random() > 0.5 ? yarn(w * 0.14, h * 0.86, 46, tone.leaf) : ball(w * 0.15, h * 0.85, 44, tone.cloth)) +
  mouse(w * 0.84, h * 0.95, '#8e9bb0')

/**
 * The door ends at 0.74h, the same fraction handed to room, so the two must change together. The
 * animal is anchored at 0.91h, the middle of the mat, and its pose is fixed; random reaches only
 * the plant.
 */
const entrance: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, tone, 0.74) +
  box(w * 0.24, h * 0.08, w * 0.5, h * 0.66, darker(tone.cloth, 0.1), 8) +
  box(w * 0.3, h * 0.13, w * 0.38, h * 0.22, darker(tone.cloth, 0.2), 6) +
  box(w * 0.3, h * 0.4, w * 0.38, h * 0.28, darker(tone.cloth, 0.2), 6) +
  circle(w * 0.7, h * 0.42, 13, '#f2c95c') +
  box(w * 0.8, h * 0.2, w * 0.16, 12, darker(tone.floor, 0.2), 5) +
  stroke(`M${w * 0.85} ${h * 0.21}C${w * 0.8} ${h * 0.36} ${w * 0.9} ${h * 0.4} ${w * 0.88} ${h * 0.22}`, tone.accent, 9) +
  plant(w * 0.1, h * 0.8, 1.1, tone, random) +
  box(w * 0.16, h * 0.86, w * 0.68, h * 0.1, lighter(tone.accent, 0.25), 16) +
  cast(w * 0.5, h * 0.91, 1.34, 'sit', 'up') +
  at(w * 0.84, h * 0.94, path('M-44 0V-30C-30-40-14-40-4-24C14-18 40-20 44 0Z', '#f4f1ea') + box(-46, -8, 92, 10, tone.accent, 4))

export const home = { sofa, rain, sunbeam, meal, bed, carpet, play, entrance }
