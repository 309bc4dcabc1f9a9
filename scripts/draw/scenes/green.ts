/*
 * Draws outdoor scenes as SVG strings, working from the sky forward to the foreground. Hills and
 * ground shapes are painted after the trees or pines standing on them, which hides the trunk ends.
 * What follows the cast call, such as flowers, tulips or falling leaves, appears in front of the
 * animal. Hills, trees, grass and poses share one random source, so inserting a random piece
 * changes the ones after it.
 */
import { mug } from '../furniture.ts'
import { cloud, flower, grass, hill, moon, pine, sky, stars, sun, tree, tulip } from '../nature.ts'
import { at, between, box, circle, darker, ellipse, fading, faint, lighter, mix, path, pickFrom, stroke, times } from '../shapes.ts'
import type { Scene } from '../stage.ts'
import { bench, fire, tent } from '../town.ts'
import { ball } from '../toys.ts'

const park: Scene = ({ w, h, tone, random, cast }) => {
  const green = mix(tone.leaf, '#a8cc7c', 0.5)
  // The sky is only 0.7h tall, so the hills and grass have to cover the rest. The trees stand
  // between the two hills, and the nearer one overlaps their feet. The path runs on to 1.1w so
  // that its right side leaves the canvas without a visible end. Each flower draws its own height,
  // between 0.93h and 0.99h, after the animal.
  return (
    sky(w, h * 0.7, ['#a6d8ee', '#eaf5e4']) +
    sun(w * 0.82, h * 0.13, 40) +
    cloud(w * 0.24, h * 0.12, 1.1) +
    cloud(w * 0.62, h * 0.2, 0.8) +
    hill(w, h, h * 0.5, lighter(green, 0.4), random, 60) +
    tree(w * 0.12, h * 0.62, 1.25, tone.leaf, random) +
    tree(w * 0.9, h * 0.6, 1.05, darker(tone.leaf, 0.06), random) +
    tree(w * 0.7, h * 0.56, 0.6, lighter(tone.leaf, 0.15), random) +
    hill(w, h, h * 0.62, green, random, 24) +
    path(
      `M${w * 0.62} ${h * 0.6}C${w * 0.5} ${h * 0.7} ${w * 0.9} ${h * 0.8} ${w * 0.66} ${h}H${w * 1.1}V${h * 0.84}C${w * 0.98} ${h * 0.74} ${w * 0.68} ${h * 0.68} ${w * 0.68} ${h * 0.6}Z`,
      '#f2dfb6',
    ) +
    grass(w, h * 0.68, h, darker(green, 0.25), random) +
    cast(w * 0.46, h * 0.86, 1.32, pickFrom(random, ['run', 'bow', 'stand', 'sit']), 'happy') +
    ball(w * 0.13, h * 0.88, 30, tone.accent) +
    times(7, (index) =>
      flower(w * (0.05 + index * 0.15), h * between(random, 0.93, 0.99), 0.75, index % 2 ? '#fffaf2' : '#f6b7c0', darker(green, 0.2)),
    )
  )
}

const garden: Scene = ({ w, h, tone, random, cast }) => {
  // The tuple type promises at least one colour, which an ordinary string array would not.
  const petals: [string, ...string[]] = ['#ef7f73', '#f7b64c', '#f3a0b4', '#fff3dc', '#b49ad6']
  // The six flower bands all reach down to the bottom, and each covers the lower part of the one
  // before, so they must be drawn from far to near. With five colours, the sixth band wraps round
  // to the first. One tulip row stands behind the animal; the other is rooted at 1.02h, just below
  // the canvas, and rises in front of it.
  return (
    sky(w, h, ['#aadbeb', '#f7f3dc']) +
    cloud(w * 0.3, h * 0.1, 1.2) +
    cloud(w * 0.8, h * 0.2, 0.9) +
    at(
      w * 0.78,
      h * 0.5,
      path('M-60 0L-40-190H40L60 0Z', '#fff4e2') +
        path('M-52-186L0-240L52-186Z', tone.accent) +
        at(
          0,
          -170,
          times(4, (index) => at(0, 0, path('M-9 0L-16-130H16L9 0Z', '#d9b890'), { turn: index * 90 + 30 })) + circle(0, 0, 11, '#b98763'),
        ),
    ) +
    times(6, (index) =>
      path(
        `M0 ${h * (0.5 + index * 0.055)}Q${w * 0.5} ${h * (0.48 + index * 0.055)} ${w} ${h * (0.5 + index * 0.055)}V${h}H0Z`,
        mix(petals[index % petals.length] ?? '#ef7f73', '#8fbf78', 0.25),
      ),
    ) +
    box(0, h * 0.83, w, h * 0.17, '#8fbf78') +
    times(15, (index) => tulip(w * (0.02 + index * 0.07), h * between(random, 0.84, 0.88), 0.95, pickFrom(random, petals), '#5f9a62')) +
    cast(w * 0.5, h * 0.91, 1.32, pickFrom(random, ['sit', 'sit', 'loaf']), pickFrom(random, ['happy', 'up', 'open'])) +
    times(9, (index) => tulip(w * (0.03 + index * 0.12), h * 1.02, 1.15, pickFrom(random, petals), '#4f8a56'))
  )
}

/**
 * Takes no tone: the colours are fixed, so this scene looks alike under any palette.
 */
const blossom: Scene = ({ w, h, random, cast }) => {
  // The tuple type guarantees the first entry, so pinks[0] can be passed directly while the other
  // indexes carry a fallback.
  const pinks: [string, ...string[]] = ['#f8c1cc', '#f5aebd', '#fbd7dd']
  // The picnic cloth is drawn around its own origin at the middle of its front edge. It narrows
  // from 0.4w on either side to 0.28w at the back, 70 units up, and its stripes spread from steps
  // of 0.12w to 0.152w to suggest the same depth. The loose petals come last and may fall over the
  // animal.
  return (
    sky(w, h, ['#bfe0ee', '#fdeef0']) +
    hill(w, h, h * 0.56, '#c4dcb0', random, 60) +
    tree(w * 0.08, h * 0.66, 1.7, pinks[1] ?? '#f5aebd', random) +
    tree(w * 0.95, h * 0.64, 1.5, pinks[0], random) +
    tree(w * 0.56, h * 0.56, 0.7, pinks[2] ?? '#fbd7dd', random) +
    hill(w, h, h * 0.66, '#a8cd92', random, 20) +
    grass(w, h * 0.72, h, '#7fae70', random) +
    at(
      w * 0.5,
      h * 0.84,
      path(`M${-w * 0.4} 0L${-w * 0.28} -70H${w * 0.28}L${w * 0.4} 0Z`, '#fffaf2') +
        faint(
          times(6, (index) => stroke(`M${-w * 0.3 + index * w * 0.12} -66L${-w * 0.38 + index * w * 0.152} -4`, '#ef8a7d', 10)) +
            stroke(`M${-w * 0.33} -36H${w * 0.33}`, '#ef8a7d', 12),
          0.55,
        ),
    ) +
    cast(w * 0.47, h * 0.83, 1.24, pickFrom(random, ['sit', 'loaf', 'curled']), 'happy') +
    times(34, () => ellipse(random() * w, random() * h, 8, 5, pickFrom(random, pinks), `transform="rotate(${Math.round(random() * 20)})"`))
  )
}

const autumn: Scene = ({ w, h, tone, random, cast }) => {
  const gold: [string, ...string[]] = ['#f2b63c', '#e98f3f', '#f7cf63', '#d9743c']
  // Five trees vary by index as well as by chance: heights alternate between 0.62h and 0.66h,
  // sizes cycle through 1.35, 1.51 and 1.67. The 48 fallen leaves lie below 0.66h and are painted
  // before the animal, the 14 airborne ones above 0.7h and after it. That split is what separates
  // leaves on the ground from leaves in the air.
  return (
    sky(w, h, ['#f9e9c6', '#fbdcae']) +
    times(5, (index) =>
      tree(w * (0.02 + index * 0.24), h * (0.62 + (index % 2) * 0.04), 1.35 + (index % 3) * 0.16, pickFrom(random, gold), random),
    ) +
    path(`M0 ${h * 0.64}Q${w * 0.5} ${h * 0.6} ${w} ${h * 0.65}V${h}H0Z`, '#e8b566') +
    path(`M${w * 0.4} ${h * 0.63}L${w * 0.12} ${h}H${w * 0.9}L${w * 0.56} ${h * 0.63}Z`, '#f4d79d') +
    bench(w * 0.84, h * 0.72, 0.8, '#b06f4f') +
    times(48, () =>
      at(random() * w, h * between(random, 0.66, 1), path('M0 0C-16-8-14-26 0-34C14-26 16-8 0 0Z', pickFrom(random, gold)), {
        turn: random() * 360,
        size: 0.9,
      }),
    ) +
    cast(w * 0.46, h * 0.9, 1.34, pickFrom(random, ['sit', 'stand', 'bow']), pickFrom(random, ['happy', 'up', 'open']), {
      scarf: tone.cloth,
    }) +
    times(14, () =>
      at(random() * w, random() * h * 0.7, path('M0 0C-16-8-14-26 0-34C14-26 16-8 0 0Z', pickFrom(random, gold)), { turn: random() * 360 }),
    )
  )
}

/**
 * The water begins at 0.45h, above the sky's lower end at 0.5h, so no gap opens between them, and
 * it covers the lower part of both hills. The shore is drawn after the ripples and hides those
 * that land on it. The six lily petals turn from -60 to 60 degrees in steps of 24, symmetrical
 * around upright. Reed heads reuse the x formula of the stem tips, so change both together.
 */
const lake: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h * 0.5, ['#b7dcec', '#fdf1dc']) +
  hill(w, h, h * 0.42, '#a9c7b4', random, 110) +
  hill(w, h, h * 0.46, '#8fb59a', random, 50) +
  fading(['#9fd3da', '#5fa9bb'], (fill) => box(0, h * 0.45, w, h * 0.55, fill)) +
  faint(
    times(16, () => {
      // Drawn as a pair before the stroke because the path needs both values in one move command;
      // x takes the first random value, y the second.
      const [x, y] = [random() * w, h * between(random, 0.48, 0.95)]
      return stroke(`M${x} ${y}q20-7 40 0`, '#fff', 4)
    }),
    0.6,
  ) +
  times(7, (index) => ellipse(w * (0.06 + index * 0.15), h * (0.6 + (index % 3) * 0.03), 44, 12, '#7fb27a')) +
  at(
    w * 0.82,
    h * 0.6,
    times(6, (index) =>
      at(0, 0, path('M0 0C-14-20-8-44 0-52C8-44 14-20 0 0Z', index % 2 ? '#f7b7c4' : '#fbd3db'), { turn: -60 + index * 24 }),
    ),
  ) +
  path(`M0 ${h * 0.84}Q${w * 0.5} ${h * 0.77} ${w} ${h * 0.86}V${h}H0Z`, '#a9cc85') +
  grass(w, h * 0.86, h, '#7fa866', random) +
  times(
    6,
    (index) =>
      stroke(
        `M${w * (0.02 + index * 0.028)} ${h * 0.9}Q${w * (0.03 + index * 0.03)} ${h * 0.74} ${w * (0.01 + index * 0.04)} ${h * 0.66}`,
        tone.leaf,
        7,
      ) + ellipse(w * (0.01 + index * 0.04), h * 0.655, 8, 24, '#9b6b4c'),
  ) +
  cast(w * 0.52, h * 0.88, 1.3, pickFrom(random, ['sit', 'stand', 'loaf']))

/**
 * The animal is painted before the cloth, whose upper edge sags to 0.72h in the middle, so the
 * cloth hides what lies below that curve. The stripes follow the sag with half a sine wave: they
 * start at 0.73h at both ends and at 0.76h in the centre.
 */
const hammock: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#b9e0e6', '#f6f2d6']) +
  hill(w, h, h * 0.6, '#b5d49a', random, 80) +
  tree(w * 0.04, h * 0.86, 2.2, tone.leaf, random) +
  tree(w * 0.97, h * 0.86, 2.1, darker(tone.leaf, 0.08), random) +
  hill(w, h, h * 0.84, '#93c07e', random, 20) +
  grass(w, h * 0.86, h, '#6f9f62', random) +
  ellipse(w * 0.5, h * 0.93, w * 0.3, 18, '#3b2440', 'opacity=".15"') +
  stroke(`M${w * 0.06} ${h * 0.5}L${w * 0.2} ${h * 0.62}M${w * 0.95} ${h * 0.5}L${w * 0.8} ${h * 0.62}`, '#f5e7cf', 8) +
  cast(w * 0.5, h * 0.77, 1.26, pickFrom(random, ['curled', 'loaf']), 'happy') +
  path(
    `M${w * 0.18} ${h * 0.6}Q${w * 0.5} ${h * 0.84} ${w * 0.82} ${h * 0.6}Q${w * 0.74} ${h * 0.86} ${w * 0.5} ${h * 0.87}Q${w * 0.26} ${h * 0.86} ${w * 0.18} ${h * 0.6}Z`,
    tone.accent,
  ) +
  faint(
    times(5, (index) =>
      stroke(`M${w * (0.3 + index * 0.1)} ${h * (0.73 + Math.sin((index / 4) * Math.PI) * 0.03)}v${h * 0.09}`, '#fffaf2', 10),
    ),
    0.6,
  )

/**
 * Ridges go from far to near, and the value passed after random drops from 190 to 150 to 110. The
 * clouds sit between the second and third ridge, so the third covers their lower parts. The two
 * ground paths are one curve shifted by 0.03h, which leaves a darker strip along the top; edit
 * them as a pair.
 */
const mountain: Scene = ({ w, h, random, cast }) =>
  sky(w, h, ['#f4b8a0', '#fbe3c4']) +
  sun(w * 0.5, h * 0.3, 54) +
  hill(w, h, h * 0.46, '#c9a5b0', random, 190) +
  hill(w, h, h * 0.54, '#a58fae', random, 150) +
  faint(cloud(w * 0.3, h * 0.5, 2.2) + cloud(w * 0.8, h * 0.53, 1.9), 0.6) +
  hill(w, h, h * 0.64, '#7e7d9e', random, 110) +
  path(`M0 ${h * 0.82}C${w * 0.2} ${h * 0.72} ${w * 0.7} ${h * 0.72} ${w} ${h * 0.84}V${h}H0Z`, '#5f6f7e') +
  path(`M0 ${h * 0.85}C${w * 0.2} ${h * 0.75} ${w * 0.7} ${h * 0.75} ${w} ${h * 0.87}V${h}H0Z`, '#6f8a80') +
  grass(w, h * 0.82, h, '#4f6f66', random) +
  at(w * 0.84, h * 0.82, stroke('M0 0V-150', '#8d6a55', 10) + path('M-10-150H80L100-130L80-110H-10Z', '#e3b98a')) +
  cast(w * 0.46, h * 0.84, 1.22, pickFrom(random, ['back', 'stand', 'sit']), 'happy')

/**
 * Pine sizes cycle through 0.95, 1.2 and 1.45 to break up the row, and the last pine stands at
 * 1.04w, partly off the canvas. The meadow then covers their feet. Tent, grass and fire come
 * before the animal, the mug after it.
 */
const camp: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#27355c', '#4f6a8f', '#9fb0b0']) +
  stars(w, h * 0.5, random, 46) +
  moon(w * 0.2, h * 0.12, 32) +
  hill(w, h, h * 0.56, '#43607a', random, 130) +
  times(7, (index) => pine(w * (0.02 + index * 0.17), h * 0.66, 0.95 + (index % 3) * 0.25, '#35566a')) +
  path(`M0 ${h * 0.66}Q${w * 0.5} ${h * 0.62} ${w} ${h * 0.66}V${h}H0Z`, '#5f8069') +
  tent(w * 0.7, h * 0.78, 1.05, tone.accent) +
  grass(w, h * 0.72, h, '#3f604f', random) +
  fire(w * 0.16, h * 0.88, 1.1) +
  cast(w * 0.5, h * 0.9, 1.26, pickFrom(random, ['sit', 'loaf', 'curled'])) +
  mug(w * 0.88, h * 0.95, '#f5e7cf')

export const green = { park, garden, blossom, autumn, lake, hammock, mountain, camp }
