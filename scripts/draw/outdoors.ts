/*
 * Composes outdoor backdrops as functions that each return one string of SVG markup for a frame of
 * width w and height h. A scene joins its pieces from back to front, so the order of the additions
 * is the order of painting, and the animal from cast goes in wherever the nearer pieces should
 * cover it. Places are mostly fractions of w and h, while many details keep fixed sizes. The tone
 * supplies colours that vary between pictures, and random supplies positions, poses and moods.
 * Since the additions run left to right, reordering pieces also changes which random values each
 * receives.
 */
import { at, between, blob, box, circle, darker, ellipse, fading, faint, glow, lighter, mix, path, pickFrom, stroke, times } from './shapes.ts'
import type { Scene } from './stage.ts'
import { ball, bench, bush, cloud, fire, flower, grass, hill, lantern, moon, mug, pine, skyline, stars, streetLamp, sun, tent, tree, tulip, umbrella } from './things.ts'

/**
 * A separate function from the exported sky in nature.ts, with the same body, so a change to one
 * doesn't reach the other. The box is built in a callback because the gradient's fill is known
 * only once fading supplies it.
 */
const sky = (w: number, h: number, colours: string[]) => fading(colours, (fill) => box(0, 0, w, h, fill))

const park: Scene = ({ w, h, tone, random, cast }) => {
  // One ground colour from which the others are derived: lighter for the far hill, darker for the
  // grass and flower stems, so the whole meadow follows tone.leaf.
  const green = mix(tone.leaf, '#a8cc7c', 0.5)
  // The sky can stop at 0.7 of the height because the far hill already fills the frame from about
  // 0.5 down. The ball and the row of flowers come after the animal, so they stand in front of it.
  // The seven flowers run from 0.05 to 0.95 of the width in steps of 0.15, and only their height
  // is random.
  return (
    sky(w, h * 0.7, ['#a6d8ee', '#eaf5e4']) + sun(w * 0.82, h * 0.13, 40) + cloud(w * 0.24, h * 0.12, 1.1) + cloud(w * 0.62, h * 0.2, 0.8) + hill(w, h, h * 0.5, lighter(green, 0.4), random, 60) + tree(w * 0.12, h * 0.62, 1.25, tone.leaf, random) + tree(w * 0.9, h * 0.6, 1.05, darker(tone.leaf, 0.06), random) + tree(w * 0.7, h * 0.56, 0.6, lighter(tone.leaf, 0.15), random) +
    hill(w, h, h * 0.62, green, random, 24) + path(`M${w * 0.62} ${h * 0.6}C${w * 0.5} ${h * 0.7} ${w * 0.9} ${h * 0.8} ${w * 0.66} ${h}H${w * 1.1}V${h * 0.84}C${w * 0.98} ${h * 0.74} ${w * 0.68} ${h * 0.68} ${w * 0.68} ${h * 0.6}Z`, '#f2dfb6') + grass(w, h * 0.68, h, darker(green, 0.25), random) +
    cast(w * 0.46, h * 0.86, 1.32, pickFrom(random, ['run', 'bow', 'stand', 'sit']), 'happy') + ball(w * 0.13, h * 0.88, 30, tone.accent) + times(7, (index) => flower(w * (0.05 + index * 0.15), h * between(random, 0.93, 0.99), 0.75, index % 2 ? '#fffaf2' : '#f6b7c0', darker(green, 0.2)))
  )
}

/**
 * The white foam and the sand share one curve, with the sand 0.02 of the height lower and painted
 * second, so a thin white strip is left along the water. At a height of 1000 the left end of the
 * foam is at 620 and the sand at 640. Both paths must be edited together to keep that strip even.
 */
const beach: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h * 0.5, ['#8fd0ea', '#dff3ee']) + sun(w * 0.2, h * 0.13, 44) + cloud(w * 0.7, h * 0.12, 1.1) + cloud(w * 0.44, h * 0.21, 0.7) + fading(['#4fb0c6', '#8fd8d6'], (fill) => box(0, h * 0.42, w, h * 0.24, fill)) + faint(times(12, () => { const [x, y] = [random() * w, h * between(random, 0.44, 0.6)]; return stroke(`M${x} ${y}q16-8 32 0t32 0`, '#fff', 4) }), 0.6) + at(w * 0.7, h * 0.43, path('M-44 0H44L30 20H-30Z', '#e9826b') + path('M0-6V-92L44-10Z', '#fffaf2') + path('M-6-6V-74L-36-10Z', '#f6e3bf')) +
  path(`M0 ${h * 0.62}Q${w * 0.3} ${h * 0.57} ${w * 0.6} ${h * 0.62}T${w} ${h * 0.6}V${h}H0Z`, '#ffffff', 'opacity=".8"') + path(`M0 ${h * 0.64}Q${w * 0.3} ${h * 0.59} ${w * 0.6} ${h * 0.64}T${w} ${h * 0.62}V${h}H0Z`, '#f7e0ae') + faint(times(40, () => circle(random() * w, h * between(random, 0.68, 1), 3, '#d9b26f')), 0.7) +
  umbrella(w * 0.84, h * 0.84, 1.05, tone.accent) + cast(w * 0.44, h * 0.88, 1.32, pickFrom(random, ['sit', 'run', 'loaf']), 'happy') + at(w * 0.12, h * 0.92, path('M0-40L10-13L38-12L16 5L24 32L0 17L-24 32L-16 5L-38-12L-10-13Z', '#f0946c')) + at(w * 0.74, h * 0.95, path('M-30 0C-34-34 34-34 30 0Q0 10-30 0Z', '#fff4e4') + stroke('M0-2V-22M-12-2L-16-18M12-2L16-18', '#e6b79a', 4))

/**
 * The six awning stripes are each 0.073 of the width, together 0.438, to fit the shop front's
 * 0.44. The glow is centred on the window: 0.05 plus half of 0.34 gives 0.22. The pavement is
 * painted after the shop and the street lamp, covering their lowest parts, and the pool of light
 * follows so that it lies on the pavement but under the animal. Listing 'sit' twice gives it two
 * of the three places in the choice.
 */
const night: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#2f3a63', '#5b5f92', '#c98e9c']) + stars(w, h * 0.4, random) + moon(w * 0.78, h * 0.13, 38) + skyline(w, h * 0.66, '#43486f', '#ffd98a', random, h * 0.34) +
  at(0, 0, box(0, h * 0.46, w * 0.44, h * 0.3, '#7a5670', 6) + box(w * 0.05, h * 0.54, w * 0.34, h * 0.16, '#ffe2a0', 6) + glow(w * 0.22, h * 0.62, 220, '#ffdd94', 0.5) + times(6, (index) => path(`M${w * 0.073 * index} ${h * 0.46}h${w * 0.073}v34q${-w * 0.0365} 26 ${-w * 0.073} 0Z`, index % 2 ? '#fff3dc' : tone.accent)) + times(3, (index) => circle(w * (0.11 + index * 0.11), h * 0.67, 17, ['#c97b57', '#7fa87a', '#c9565a'][index] ?? '#fff'))) +
  streetLamp(w * 0.88, h * 0.8, 1.35) + fading(['#5a5578', '#443f60'], (fill) => box(0, h * 0.75, w, h * 0.25, fill)) + faint(ellipse(w * 0.82, h * 0.86, 210, 40, '#ffdf93'), 0.28) + cast(w * 0.52, h * 0.9, 1.3, pickFrom(random, ['stand', 'sit', 'sit']))

const autumn: Scene = ({ w, h, tone, random, cast }) => {
  // The tuple type promises at least one colour, so a choice from this list can't come up empty.
  // Trees and leaves share the list and therefore match.
  const gold: [string, ...string[]] = ['#f2b63c', '#e98f3f', '#f7cf63', '#d9743c']
  // Leaves are scattered in two passes with the same shape. The 48 painted before the animal lie
  // on the ground, between 0.66 of the height and the bottom; the 14 painted after it fall through
  // the upper 0.7 and may pass in front of it. Tree sizes repeat in threes, 1.35, 1.51 and 1.67,
  // so the row looks uneven without using random values.
  return (
    sky(w, h, ['#f9e9c6', '#fbdcae']) + times(5, (index) => tree(w * (0.02 + index * 0.24), h * (0.62 + (index % 2) * 0.04), 1.35 + (index % 3) * 0.16, pickFrom(random, gold), random)) + path(`M0 ${h * 0.64}Q${w * 0.5} ${h * 0.6} ${w} ${h * 0.65}V${h}H0Z`, '#e8b566') + path(`M${w * 0.4} ${h * 0.63}L${w * 0.12} ${h}H${w * 0.9}L${w * 0.56} ${h * 0.63}Z`, '#f4d79d') + bench(w * 0.84, h * 0.72, 0.8, '#b06f4f') +
    times(48, () => at(random() * w, h * between(random, 0.66, 1), path('M0 0C-16-8-14-26 0-34C14-26 16-8 0 0Z', pickFrom(random, gold)), { turn: random() * 360, size: 0.9 })) + cast(w * 0.46, h * 0.9, 1.34, pickFrom(random, ['sit', 'stand', 'bow']), pickFrom(random, ['happy', 'up', 'open']), { scarf: tone.cloth }) + times(14, () => at(random() * w, random() * h * 0.7, path('M0 0C-16-8-14-26 0-34C14-26 16-8 0 0Z', pickFrom(random, gold)), { turn: random() * 360 }))
  )
}

/**
 * The pines are mixed a quarter of the way towards the sky's upper colour, which makes them look
 * distant; if that sky colour changes, the mix should follow. The 60 snowflakes come last so that
 * snow also falls in front of the animal and the snowman. The animal's scarf is picked from three
 * fixed colours, while the snowman's follows tone.accent.
 */
const snow: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#a9c3dd', '#e8eef4']) + hill(w, h, h * 0.5, '#d9e4ef', random, 120) + times(6, (index) => pine(w * (0.06 + index * 0.18), h * (0.62 - (index % 2) * 0.03), 0.8 + (index % 3) * 0.22, mix('#6f9a8d', '#a9c3dd', 0.25), true)) + path(`M0 ${h * 0.62}Q${w * 0.4} ${h * 0.56} ${w} ${h * 0.63}V${h}H0Z`, '#fdfdff') + path(`M0 ${h * 0.8}Q${w * 0.5} ${h * 0.74} ${w} ${h * 0.82}V${h}H0Z`, '#e9f0f7') +
  at(w * 0.86, h * 0.8, circle(0, -44, 56, '#fff') + circle(0, -124, 40, '#fff') + ellipse(8, -30, 50, 40, '#cfdcea', 'opacity=".4"') + circle(-12, -132, 5, '#3a2f3a') + circle(12, -132, 5, '#3a2f3a') + path('M0-122L-34-114L0-112Z', '#f08c3e') + stroke('M-34-92Q0-76 34-92', tone.accent, 14) + box(-30, -170, 60, 14, '#55607c', 4) + box(-20, -204, 40, 40, '#55607c', 4)) +
  cast(w * 0.42, h * 0.89, 1.34, pickFrom(random, ['sit', 'run', 'stand']), 'happy', { scarf: pickFrom(random, ['#d9604f', '#5f8fb4', '#e3a63a']) }) + times(60, () => circle(random() * w, random() * h, between(random, 3, 9), '#fff', 'opacity=".9"'))

/**
 * The seventh pine stands at 1.04 of the width, just beyond the frame, so the row runs off the
 * edge instead of stopping short of it. The ground is painted after the pines and before the tent,
 * fire and animal, which stand on it. The mug comes last and lowest, making it the nearest object.
 */
const camp: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#27355c', '#4f6a8f', '#9fb0b0']) + stars(w, h * 0.5, random, 46) + moon(w * 0.2, h * 0.12, 32) + hill(w, h, h * 0.56, '#43607a', random, 130) + times(7, (index) => pine(w * (0.02 + index * 0.17), h * 0.66, 0.95 + (index % 3) * 0.25, '#35566a')) + path(`M0 ${h * 0.66}Q${w * 0.5} ${h * 0.62} ${w} ${h * 0.66}V${h}H0Z`, '#5f8069') + tent(w * 0.7, h * 0.78, 1.05, tone.accent) + grass(w, h * 0.72, h, '#3f604f', random) + fire(w * 0.16, h * 0.88, 1.1) + cast(w * 0.5, h * 0.9, 1.26, pickFrom(random, ['sit', 'loaf', 'curled'])) + mug(w * 0.88, h * 0.95, '#f5e7cf')

const blossom: Scene = ({ w, h, random, cast }) => {
  // The first entry needs no fallback because the type guarantees it, whereas the second and third
  // are read with one to satisfy strict index checks. Those fallbacks repeat the colours listed
  // here.
  const pinks: [string, ...string[]] = ['#f8c1cc', '#f5aebd', '#fbd7dd']
  // The blanket is drawn around its own origin, with its near edge 0.8 of the width across and its
  // far edge 0.56, to suggest depth. The stripes fan out in the same way: the first runs from -0.3
  // at the top to -0.38 at the bottom, and the sixth from 0.3 to 0.38. The animal's foot line at
  // 0.83 of the height falls on the blanket, whose near edge is at 0.84.
  return (
    sky(w, h, ['#bfe0ee', '#fdeef0']) + hill(w, h, h * 0.56, '#c4dcb0', random, 60) + tree(w * 0.08, h * 0.66, 1.7, pinks[1] ?? '#f5aebd', random) + tree(w * 0.95, h * 0.64, 1.5, pinks[0], random) + tree(w * 0.56, h * 0.56, 0.7, pinks[2] ?? '#fbd7dd', random) + hill(w, h, h * 0.66, '#a8cd92', random, 20) + grass(w, h * 0.72, h, '#7fae70', random) + at(w * 0.5, h * 0.84, path(`M${-w * 0.4} 0L${-w * 0.28} -70H${w * 0.28}L${w * 0.4} 0Z`, '#fffaf2') + faint(times(6, (index) => stroke(`M${-w * 0.3 + index * w * 0.12} -66L${-w * 0.38 + index * w * 0.152} -4`, '#ef8a7d', 10)) + stroke(`M${-w * 0.33} -36H${w * 0.33}`, '#ef8a7d', 12), 0.55)) +
    cast(w * 0.47, h * 0.83, 1.24, pickFrom(random, ['sit', 'loaf', 'curled']), 'happy') + times(34, () => ellipse(random() * w, random() * h, 8, 5, pickFrom(random, pinks), `transform="rotate(${Math.round(random() * 20)})"`))
  )
}

const garden: Scene = ({ w, h, tone, random, cast }) => {
  // The flower beds take these colours in order, while single tulips pick from them at random.
  const petals: [string, ...string[]] = ['#ef7f73', '#f7b64c', '#f3a0b4', '#fff3dc', '#b49ad6']
  // Each of the six beds fills down to the bottom and is covered by the next, leaving a strip
  // 0.055 of the height; painting them in reverse would hide all but one. With five colours, the
  // sixth bed wraps round to the first. The windmill's sails stand at 30, 120, 210 and 300
  // degrees. Fifteen tulips grow behind the animal, and nine more are rooted at 1.02 of the
  // height, below the frame, so they rise from its lower edge in front.
  return (
    sky(w, h, ['#aadbeb', '#f7f3dc']) + cloud(w * 0.3, h * 0.1, 1.2) + cloud(w * 0.8, h * 0.2, 0.9) + at(w * 0.78, h * 0.5, path('M-60 0L-40-190H40L60 0Z', '#fff4e2') + path('M-52-186L0-240L52-186Z', tone.accent) + at(0, -170, times(4, (index) => at(0, 0, path('M-9 0L-16-130H16L9 0Z', '#d9b890'), { turn: index * 90 + 30 })) + circle(0, 0, 11, '#b98763'))) +
    times(6, (index) => path(`M0 ${h * (0.5 + index * 0.055)}Q${w * 0.5} ${h * (0.48 + index * 0.055)} ${w} ${h * (0.5 + index * 0.055)}V${h}H0Z`, mix(petals[index % petals.length] ?? '#ef7f73', '#8fbf78', 0.25))) + box(0, h * 0.83, w, h * 0.17, '#8fbf78') + times(15, (index) => tulip(w * (0.02 + index * 0.07), h * between(random, 0.84, 0.88), 0.95, pickFrom(random, petals), '#5f9a62')) + cast(w * 0.5, h * 0.91, 1.32, pickFrom(random, ['sit', 'sit', 'loaf']), pickFrom(random, ['happy', 'up', 'open'])) + times(9, (index) => tulip(w * (0.03 + index * 0.12), h * 1.02, 1.15, pickFrom(random, petals), '#4f8a56'))
  )
}

/**
 * Depth comes from three ridges whose base lines drop, 0.46, 0.54 and 0.64 of the height, while
 * their rise shrinks from 190 to 110. The faint clouds sit between the second and third, so mist
 * lies behind the nearest ridge only. The two foreground curves have the same shape 0.03 of the
 * height apart, which leaves a darker rim along the top of the slope.
 */
const mountain: Scene = ({ w, h, random, cast }) =>
  sky(w, h, ['#f4b8a0', '#fbe3c4']) + sun(w * 0.5, h * 0.3, 54) + hill(w, h, h * 0.46, '#c9a5b0', random, 190) + hill(w, h, h * 0.54, '#a58fae', random, 150) + faint(cloud(w * 0.3, h * 0.5, 2.2) + cloud(w * 0.8, h * 0.53, 1.9), 0.6) + hill(w, h, h * 0.64, '#7e7d9e', random, 110) + path(`M0 ${h * 0.82}C${w * 0.2} ${h * 0.72} ${w * 0.7} ${h * 0.72} ${w} ${h * 0.84}V${h}H0Z`, '#5f6f7e') + path(`M0 ${h * 0.85}C${w * 0.2} ${h * 0.75} ${w * 0.7} ${h * 0.75} ${w} ${h * 0.87}V${h}H0Z`, '#6f8a80') + grass(w, h * 0.82, h, '#4f6f66', random) + at(w * 0.84, h * 0.82, stroke('M0 0V-150', '#8d6a55', 10) + path('M-10-150H80L100-130L80-110H-10Z', '#e3b98a')) + cast(w * 0.46, h * 0.84, 1.22, pickFrom(random, ['back', 'stand', 'sit']), 'happy')

/**
 * The layers make the animal sit inside: cabin, dark glass, animal, then the car body, which
 * starts near 0.585 of the height and hides what is below the window. Moving cast after the body
 * would put the animal outside the car. The bodywork runs to 1.1 of the width, so the frame cuts
 * it off. The wheels come from an array, and join with an empty string is needed because adding an
 * array to a string would put a comma between them.
 */
const car: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#9fd4ea', '#f5f0d8']) + cloud(w * 0.2, h * 0.12, 1.1) + cloud(w * 0.76, h * 0.2, 0.9) + hill(w, h, h * 0.44, '#b7d3a0', random, 90) + hill(w, h, h * 0.5, '#98c088', random, 50) + box(0, h * 0.86, w, h * 0.14, '#8e8b99') + times(5, (index) => box(index * 190 + 20, h * 0.93, 100, 10, '#fff3dc', 4)) +
  path(`M${w * 0.12} ${h * 0.6}L${w * 0.26} ${h * 0.32}Q${w * 0.28} ${h * 0.29} ${w * 0.34} ${h * 0.29}H${w * 1.1}V${h * 0.62}Z`, darker(tone.accent, 0.05)) + path(`M${w * 0.22} ${h * 0.59}L${w * 0.33} ${h * 0.345}H${w * 0.82}V${h * 0.59}Z`, '#51617a') + path(`M${w * 0.86} ${h * 0.345}H${w * 1.1}V${h * 0.59}H${w * 0.86}Z`, '#51617a') + cast(w * 0.55, h * 0.6, 1.34, 'peek', 'happy') + path(`M${-w * 0.06} ${h * 0.64}Q${-w * 0.02} ${h * 0.59} ${w * 0.12} ${h * 0.585}H${w * 1.1}V${h * 0.86}H${-w * 0.02}Q${-w * 0.08} ${h * 0.8} ${-w * 0.06} ${h * 0.64}Z`, tone.accent) + box(0, h * 0.74, w, 12, lighter(tone.accent, 0.4)) + box(w * 0.7, h * 0.65, 70, 14, lighter(tone.accent, 0.6), 7) + ellipse(w * 0.03, h * 0.67, 26, 34, '#fff1b8') +
  [0.2, 0.92].map((x) => circle(w * x, h * 0.87, 76, '#3f3b4a') + circle(w * x, h * 0.87, 40, '#d9dde6') + circle(w * x, h * 0.87, 12, '#8e8b99')).join('') + faint(times(4, (index) => stroke(`M${w * 0.02} ${h * (0.36 + index * 0.05)}h${40 + index * 14}`, '#fff', 7)), 0.7)

/**
 * The 16 bricks form four rows of four, with odd rows shifted 60 to the left: index 5 is row 1,
 * column 1, at 0.28 of the width minus 60. Nine awning stripes divide 0.92 of the width equally,
 * and each scallop's control point lies half a stripe back, hence the division by 18. The floor
 * lines start evenly between 0 and the full width and end between -0.4 and 1.4 of it, giving
 * perspective. The table follows the animal and so stands in front.
 */
const cafe: Scene = ({ w, h, tone, random, cast }) =>
  box(0, 0, w, h, mix(tone.wall, '#e9c9a6', 0.4)) + faint(times(16, (index) => box((index % 4) * w * 0.28 - (Math.floor(index / 4) % 2) * 60, Math.floor(index / 4) * 70 + h * 0.24, 90, 24, darker(tone.wall, 0.2), 5)), 0.35) + box(w * 0.1, h * 0.26, w * 0.5, h * 0.4, '#5f6f7e', 8) + box(w * 0.12, h * 0.28, w * 0.46, h * 0.36, '#ffe7b4', 6) + at(w * 0.34, h * 0.5, stroke('M-90-110V-60M0-110V-40M90-110V-60', '#6b5148', 4) + circle(-90, -46, 18, '#fff7da') + circle(0, -26, 18, '#fff7da') + circle(90, -46, 18, '#fff7da') + glow(0, -30, 170, '#fff1b8', 0.7)) + box(w * 0.68, h * 0.28, w * 0.24, h * 0.46, darker(tone.leaf, 0.2), 8) + box(w * 0.71, h * 0.31, w * 0.18, h * 0.2, '#ffe7b4', 5) +
  times(9, (index) => path(`M${w * 0.04 + (index * w * 0.92) / 9} ${h * 0.15}h${(w * 0.92) / 9}v${h * 0.09}q${-(w * 0.92) / 18} 30 ${-(w * 0.92) / 9} 0Z`, index % 2 ? '#fffaf2' : tone.accent)) + box(0, h * 0.74, w, h * 0.26, '#d9c3ad') + faint(times(6, (index) => stroke(`M${index * w * 0.2} ${h * 0.74}L${(index - 2.5) * w * 0.36 + w / 2} ${h}`, '#a8907a', 4)), 0.5) + bush(w * 0.06, h * 0.8, 0.9, tone.leaf) +
  cast(w * 0.42, h * 0.91, 1.28, pickFrom(random, ['sit', 'loaf', 'sit'])) + at(w * 0.82, h * 0.96, ellipse(0, 0, 60, 10, '#4b2038', 'opacity=".15"') + stroke('M0 0V-170', '#5c4f4a', 10) + ellipse(0, -176, 104, 18, '#fffaf2') + at(-24, -180, mug(0, 0, tone.cloth)) + at(42, -184, path('M-26 0Q0-44 26 0Z', '#d99a5c')))

/**
 * Twelve roof tiles are centred on elevenths of the width, so the first and last are half outside
 * the frame. Each is a fixed 88 wide: at a width of 880 they are 80 apart and overlap by 8, but
 * above 968 gaps would open. The animal is painted after the tiles and the ledge to sit on top of
 * them, and the vines follow, hanging 80, 100 and 120 units down the wall.
 */
const wallTop: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#8fc3e0', '#f9e2cc']) + cloud(w * 0.74, h * 0.14, 1.2) + tree(w * 0.9, h * 0.72, 1.7, tone.leaf, random) + path(`M${-20} ${h * 0.56}L${w * 0.2} ${h * 0.36}L${w * 0.46} ${h * 0.56}Z`, '#7e6f7c') + box(0, h * 0.54, w * 0.42, h * 0.2, '#f3e3cd') + box(w * 0.1, h * 0.58, 60, 60, '#7f93a8', 4) + box(0, h * 0.68, w, h * 0.32, '#f6efe2') + faint(times(10, () => path(blob(random() * w, h * between(random, 0.76, 1), 50, 22, random), '#c9b8a6')), 0.25) +
  times(12, (index) => path(`M${(index * w) / 11 - 44} ${h * 0.7}q44-40 88 0Z`, index % 2 ? '#6d7482' : '#7d8492')) + box(0, h * 0.695, w, 18, '#59606e') + cast(w * 0.46, h * 0.69, 1.26, pickFrom(random, ['loaf', 'sit', 'curled'])) + times(3, (index) => stroke(`M${w * (0.78 + index * 0.08)} ${h * 0.7}q-14 50 6 ${80 + index * 20}`, tone.leaf, 7) + flower(w * (0.78 + index * 0.08), h * (0.82 + index * 0.04), 0.8, '#f08a8a', tone.leaf))

/**
 * The wide puddle is painted just before the animal, whose foot line at 0.9 of the height falls
 * within it. All 70 streaks of rain come afterwards, each leaning 7 left over 28 down, so it rains
 * in front of the animal too. The ripples have no fill, only an outline, and stay between 0.76 and
 * 0.98 of the height, on the wet ground.
 */
const puddle: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#94a9bc', '#c9d5da']) + skyline(w, h * 0.6, '#a3b3c2', '#fff0c4', random, h * 0.34) + tree(w * 0.1, h * 0.68, 1.2, mix(tone.leaf, '#8da3b0', 0.3), random) + box(0, h * 0.66, w, h * 0.34, '#8d97a6') + times(4, (index) => ellipse(w * (0.2 + index * 0.25), h * (0.78 + (index % 3) * 0.07), 120, 20, '#b9cbd8')) + ellipse(w * 0.5, h * 0.91, w * 0.32, 30, '#c4d6e2') + cast(w * 0.5, h * 0.9, 1.3, pickFrom(random, ['stand', 'sit', 'run']), 'happy', { scarf: '#f2c230' }) +
  faint(times(70, () => { const [x, y] = [random() * w, random() * h]; return stroke(`M${x} ${y}l-7 28`, '#fff', 3) }), 0.6) + times(6, () => ellipse(random() * w, h * between(random, 0.76, 0.98), 24, 5, 'none', 'stroke="#fff" stroke-width="3" opacity=".6"'))

/**
 * The lotus petals turn from -60 to 60 degrees in steps of 24, making an even fan. Reeds stand
 * 0.028 of the width apart at the foot and 0.04 at the tip, so they spread as they rise. Each
 * brown head repeats the horizontal formula of its reed's tip, 0.01 plus 0.04 times the index, and
 * must change with it or the heads come away from the stems.
 */
const lake: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h * 0.5, ['#b7dcec', '#fdf1dc']) + hill(w, h, h * 0.42, '#a9c7b4', random, 110) + hill(w, h, h * 0.46, '#8fb59a', random, 50) + fading(['#9fd3da', '#5fa9bb'], (fill) => box(0, h * 0.45, w, h * 0.55, fill)) + faint(times(16, () => { const [x, y] = [random() * w, h * between(random, 0.48, 0.95)]; return stroke(`M${x} ${y}q20-7 40 0`, '#fff', 4) }), 0.6) + times(7, (index) => ellipse(w * (0.06 + index * 0.15), h * (0.6 + (index % 3) * 0.03), 44, 12, '#7fb27a')) + at(w * 0.82, h * 0.6, times(6, (index) => at(0, 0, path('M0 0C-14-20-8-44 0-52C8-44 14-20 0 0Z', index % 2 ? '#f7b7c4' : '#fbd3db'), { turn: -60 + index * 24 }))) +
  path(`M0 ${h * 0.84}Q${w * 0.5} ${h * 0.77} ${w} ${h * 0.86}V${h}H0Z`, '#a9cc85') + grass(w, h * 0.86, h, '#7fa866', random) + times(6, (index) => stroke(`M${w * (0.02 + index * 0.028)} ${h * 0.9}Q${w * (0.03 + index * 0.03)} ${h * 0.74} ${w * (0.01 + index * 0.04)} ${h * 0.66}`, tone.leaf, 7) + ellipse(w * (0.01 + index * 0.04), h * 0.655, 8, 24, '#9b6b4c')) + cast(w * 0.52, h * 0.88, 1.3, pickFrom(random, ['sit', 'stand', 'loaf']))

/**
 * Lantern heights follow a sine wave within 0.05 of the height around 0.2; index 1 hangs at about
 * 0.247. They use no random values, and the pose and mood are fixed as well, so in this scene
 * random reaches only the stars and the skyline.
 */
const festival: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#2d3560', '#6b4f7e', '#d98a7a']) + stars(w, h * 0.3, random) + times(7, (index) => lantern(w * (0.06 + index * 0.148), h * (0.2 + Math.sin(index * 1.2) * 0.05), 0.66)) + stroke(`M0 ${h * 0.12}Q${w * 0.5} ${h * 0.2} ${w} ${h * 0.12}`, '#e3b04b', 5) + skyline(w, h * 0.72, '#4a3f68', '#ffd98a', random, h * 0.26) + box(0, h * 0.72, w, h * 0.28, '#5a4668') + faint(ellipse(w * 0.5, h * 0.9, w * 0.4, 60, '#ffb46b'), 0.35) + cast(w * 0.5, h * 0.9, 1.32, 'sit', 'happy', { scarf: tone.accent })

/**
 * The float is split so the animal can sit in its hole: the darker ring and the inner water go
 * behind it, and the front rim is painted over it. The rim runs from 0.13 to 0.87 of the width,
 * matching the ring's centre of 0.5 and half-width of 0.37. The five stripes are lowered by 0, 14,
 * 20, 14 and 0 units to follow the rim's curve.
 */
const pool: Scene = ({ w, h, tone, random, cast }) =>
  fading(['#7fd0e2', '#4fb2cf'], (fill) => box(0, 0, w, h, fill)) + faint(times(26, () => { const [x, y] = [random() * w, random() * h]; return stroke(`M${x} ${y}q24-16 48 0t48 0`, '#fff', 6) }), 0.5) + box(0, 0, w, h * 0.16, '#f4e4c8') + faint(times(8, (index) => stroke(`M${(index * w) / 7} 0V${h * 0.16}`, '#cdb58d', 4)), 0.5) + box(0, h * 0.16, w, 18, '#fffaf2') + faint(ellipse(w * 0.5, h * 0.76, w * 0.4, 70, '#2f7f9c'), 0.3) + ellipse(w * 0.5, h * 0.68, w * 0.37, 92, darker(tone.accent, 0.12)) + ellipse(w * 0.5, h * 0.655, w * 0.25, 44, '#3f93ae') + cast(w * 0.5, h * 0.675, 1.34, 'peek', 'happy') + path(`M${w * 0.13} ${h * 0.68}Q${w * 0.5} ${h * 0.68 + 70} ${w * 0.87} ${h * 0.68}Q${w * 0.86} ${h * 0.68 + 104} ${w * 0.5} ${h * 0.68 + 108}Q${w * 0.14} ${h * 0.68 + 104} ${w * 0.13} ${h * 0.68}Z`, tone.accent) + times(5, (index) => path(`M${w * (0.2 + index * 0.14)} ${h * 0.68 + 30 + Math.sin((index / 4) * Math.PI) * 20}h44l-8 60h-32Z`, '#fffaf2', 'opacity=".85"'))

/**
 * The cloth is painted after the animal, hiding its lower part so that it seems to lie in the
 * fold. The cloth's upper edge sags from 0.6 of the height at the ends to 0.72 in the middle, and
 * the stripes start a little below that, from 0.73 at the sides to 0.76 at the centre. The shadow
 * at 0.93 lies clear of the cloth's lowest point, 0.87, which makes the hammock appear to hang.
 */
const hammock: Scene = ({ w, h, tone, random, cast }) =>
  sky(w, h, ['#b9e0e6', '#f6f2d6']) + hill(w, h, h * 0.6, '#b5d49a', random, 80) + tree(w * 0.04, h * 0.86, 2.2, tone.leaf, random) + tree(w * 0.97, h * 0.86, 2.1, darker(tone.leaf, 0.08), random) + hill(w, h, h * 0.84, '#93c07e', random, 20) + grass(w, h * 0.86, h, '#6f9f62', random) + ellipse(w * 0.5, h * 0.93, w * 0.3, 18, '#3b2440', 'opacity=".15"') + stroke(`M${w * 0.06} ${h * 0.5}L${w * 0.2} ${h * 0.62}M${w * 0.95} ${h * 0.5}L${w * 0.8} ${h * 0.62}`, '#f5e7cf', 8) + cast(w * 0.5, h * 0.77, 1.26, pickFrom(random, ['curled', 'loaf']), 'happy') + path(`M${w * 0.18} ${h * 0.6}Q${w * 0.5} ${h * 0.84} ${w * 0.82} ${h * 0.6}Q${w * 0.74} ${h * 0.86} ${w * 0.5} ${h * 0.87}Q${w * 0.26} ${h * 0.86} ${w * 0.18} ${h * 0.6}Z`, tone.accent) + faint(times(5, (index) => stroke(`M${w * (0.3 + index * 0.1)} ${h * (0.73 + Math.sin((index / 4) * Math.PI) * 0.03)}v${h * 0.09}`, '#fffaf2', 10)), 0.6)

/**
 * The scenes are not exported singly, so a new one can be used elsewhere only once it is added
 * here. The shorthand makes each constant's name its key, so renaming a constant also changes the
 * name by which it is looked up.
 */
export const outdoors = { pool, hammock, park, beach, night, autumn, snow, camp, blossom, garden, mountain, car, cafe, wallTop, puddle, lake, festival }
