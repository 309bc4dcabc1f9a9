import { animal, type Motion } from './animals.ts'
import { lamp, mug, pane, plant, room, rug, shelf } from './furniture.ts'
import type { Mood, Pose } from './heads.ts'
import { looks, smallLooks } from './looks.ts'
import { cloud, flower, grass, hill, pine, sky, sun, tree, tulip } from './nature.ts'
import {
  at,
  between,
  box,
  circle,
  darker,
  eased,
  ellipse,
  fading,
  faint,
  glow,
  lighter,
  path,
  type Picture,
  pictureOf,
  randomFrom,
  type Random,
  stroke,
  times,
  within,
} from './shapes.ts'
import { smallAnimal, type SmallMood } from './smallAnimals.ts'
import { tones } from './tones.ts'
import { skyline } from './town.ts'
import { ball } from './toys.ts'

/**
 * A short animated scene. `draw` returns the picture for a moment between 0 (the start) and 1 (the end). The pictures for 0 and 1 look
 * almost the same, so that the clip can be repeated without a jump.
 */
interface Clip {
  width: number
  height: number
  seconds: number
  draw: (moment: number, random: Random) => string
}

const tall = { width: 720, height: 1280 }
const wide = { width: 1280, height: 720 }

/** Returns a number that swings between -1 and 1, `rounds` times in a clip. */
const swing = (moment: number, rounds = 1, start = 0) => Math.sin((moment * rounds + start) * Math.PI * 2)
const isIn = (moment: number, ...spans: [from: number, to: number][]) => spans.some(([from, to]) => moment >= from && moment < to)

/** Draws scenery that moves to the right during the clip, by `rounds` times its own width. */
function passing(moment: number, width: number, rounds: number, strip: string): string {
  const shift = ((moment * rounds) % 1) * width
  return at(shift, 0, strip) + at(shift - width, 0, strip)
}

/** Stretches or squeezes the content horizontally (`across`) and vertically (`up`). */
const squeezed = (x: number, y: number, across: number, up: number, content: string) =>
  `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) scale(${across.toFixed(3)} ${up.toFixed(3)})">${content}</g>`

const pet = (name: keyof typeof looks, pose: Pose, mood: Mood, motion?: Motion) => animal(looks[name], pose, mood, motion)
const small = (name: keyof typeof smallLooks, mood: SmallMood = 'open') => smallAnimal(smallLooks[name], mood)

/** Draws small things that fall through the picture, such as snowflakes. Some fall twice as fast. */
function falling(moment: number, random: Random, count: number, height: number, draw: (x: number, y: number, size: number) => string): string {
  return times(count, () => {
    const [x, start, size, rounds] = [random(), random(), random(), random() > 0.6 ? 2 : 1]
    return draw(x, ((start + moment * rounds) % 1) * (height + 80) - 40, size)
  })
}

const run: Clip = {
  ...wide,
  seconds: 4,
  draw(moment, random) {
    const steps = 9
    const jump = Math.abs(swing(moment, steps / 2))
    const green = '#a3cf86'
    return (
      sky(1280, 720, ['#93d0ee', '#eef8e2']) +
      sun(1060, 120, 50) +
      passing(moment, 1280, 1, cloud(180, 120, 1.3) + cloud(620, 190, 0.9) + cloud(1010, 90, 1.1)) +
      hill(1280, 720, 420, '#c9e2ac', random, 90) +
      hill(1280, 720, 460, '#b5d798', random, 40) +
      passing(moment, 1280, 1, tree(150, 500, 1.05, '#7fb07c', random) + tree(520, 488, 0.8, '#8fbd84', random) + tree(930, 506, 1.2, '#74a878', random)) +
      box(0, 488, 1280, 232, green) +
      box(0, 560, 1280, 84, '#f3e0b4') +
      passing(
        moment,
        1280,
        2,
        grass(1280, 500, 556, '#76a866', random, 26) +
          times(26, () => circle(random() * 1280, between(random, 572, 636), between(random, 3, 6), '#dcc18b')),
      ) +
      at(330, 596 - Math.abs(swing(moment, 3)) * 120, ball(0, 0, 32, '#ee7f6d')) +
      at(720, 622 - jump * 16, pet('duanduan', 'run', 'happy', { stride: swing(moment, steps) * 36, tail: swing(moment, 18) * 22, head: swing(moment, steps) * 3 }), {
        size: 1.5,
      }) +
      passing(
        moment,
        1280,
        3,
        times(9, (index) => flower(70 + index * 142, between(random, 706, 726), 1.1, ['#fffaf2', '#f6b7c0', '#f7cf63'][index % 3] ?? '#fff', '#6f9f62')),
      )
    )
  },
}

const wheel: Clip = {
  ...tall,
  seconds: 3,
  draw(moment, random) {
    const tone = tones[5] ?? tones[0]
    const rock = swing(moment, 9)
    return (
      fading([lighter(tone.wall, 0.4), tone.wall], (fill) => box(0, 0, 720, 1280, fill)) +
      faint(times(7, (index) => box(index * 120 + 10, 0, 50, 1280, '#fff')), 0.22) +
      shelf(40, 220, 420, tone, random) +
      at(620, 214, plant(0, 0, 0.62, tone, random)) +
      path('M250 1120L360 660L470 1120Z', darker(tone.cloth, 0.28)) +
      at(360, 690, circle(0, 0, 318, darker(tone.cloth, 0.16)) + circle(0, 0, 284, '#fffaf2')) +
      at(360, 690, times(12, (index) => at(0, 0, stroke('M0-284V-60', lighter(tone.cloth, 0.35), 12), { turn: index * 30 })), { turn: moment * 180 }) +
      at(360, 690, times(24, (index) => at(0, 0, stroke('M0-306V-294', '#fffaf2', 8), { turn: index * 15 })), { turn: moment * 180 }) +
      circle(360, 690, 34, tone.accent) +
      at(360, 972 - Math.abs(rock) * 12, small('huasheng', isIn(moment, [0.62, 0.95]) ? 'happy' : 'open'), { size: 1.5, turn: rock * 4 }) +
      faint(times(3, (index) => stroke(`M${560 + index * 14} ${820 + index * 46}q${26 + rock * 8} -10 52 0`, darker(tone.cloth, 0.2), 8)), 0.35 + rock * 0.15) +
      path('M0 1090Q180 1050 360 1086T720 1076V1280H0Z', '#f0d9a8') +
      faint(times(60, () => {
        const [x, y] = [random() * 720, between(random, 1110, 1270)]
        return stroke(`M${x} ${y}l${between(random, -22, 22)} ${between(random, -9, 9)}`, '#c9a25e', 5)
      }), 0.6) +
      times(6, (index) => ellipse(90 + index * 34, 1180 + (index % 2) * 18, 12, 8, '#7d5f4b'))
    )
  },
}

const tank: Clip = {
  ...tall,
  seconds: 6,
  draw(moment, random) {
    const weed = (x: number, height: number, colour: string, start: number) => {
      const lean = swing(moment, 2, start) * 26
      return stroke(`M${x} 1130C${x - 30} ${1130 - height * 0.3} ${x + 30 + lean * 0.5} ${1130 - height * 0.6} ${x + lean} ${1130 - height}`, colour, 20)
    }
    const fish = (x: number, y: number, size: number, start: number, isMirrored = false) =>
      at(x, y, squeezed(0, 0, 1 + swing(moment, 9, start) * 0.045, 1, small('jinyu')), { size, isMirrored, turn: swing(moment, 2, start) * 5 })
    return (
      fading(['#c3eef0', '#7ccbd8', '#3f93b4'], (fill) => box(0, 0, 720, 1280, fill)) +
      faint(times(4, (index) => path(`M${80 + index * 170 + swing(moment, 1, index / 4) * 20} 0h90l-120 1280h-160Z`, '#fff')), 0.12) +
      faint(weed(90, 620, '#3f8f86', 0.1) + weed(610, 720, '#3f8f86', 0.5) + weed(480, 420, '#4c9c8c', 0.3), 0.6) +
      fish(-160 + ((1.35 - moment) % 1) * 1060, 360, 0.8, 0.3) +
      path('M0 1120Q180 1070 380 1116T720 1096V1280H0Z', '#f2dcab') +
      at(540, 1140, path('M-90 0V-90A90 90 0 0 1 90-90V0H46V-70A46 46 0 0 0-46-70V0Z', '#c98f7a') + circle(-70, -6, 26, '#b87c69') + circle(76, -2, 22, '#d7a18c')) +
      weed(150, 520, '#6fae76', 0.6) +
      weed(210, 380, '#8cc36f', 0.2) +
      weed(660, 460, '#7fb96f', 0.8) +
      fish(350 + swing(moment) * 70, 790 + swing(moment, 2, 0.1) * 34, 2, 0) +
      times(15, () => {
        const [x, start, r] = [between(random, 60, 660), random(), between(random, 7, 22)]
        const y = 1300 - ((start + moment) % 1) * 1360
        return at(x + swing(moment, 2, start) * 14, y, faint(circle(0, 0, r, '#fff'), 0.45) + circle(-r * 0.3, -r * 0.3, r * 0.26, '#fff'))
      }) +
      times(9, (index) => ellipse(40 + index * 86, 1210 + (index % 3) * 20, 20, 10, ['#e0b98a', '#c9d5cf', '#efc7a6'][index % 3] ?? '#fff'))
    )
  },
}

const pond: Clip = {
  ...wide,
  seconds: 6,
  draw(moment, random) {
    const duck = (x: number, y: number, size: number, start: number) => {
      const bob = swing(moment, 4, start)
      return (
        faint(
          times(3, (index) => {
            const reach = (index + ((moment * 4 + start) % 1)) / 3
            return ellipse(x + reach * 130 * size, y + 4, 70 * size * (0.7 + reach), 12 * size, 'none', `stroke="#fff" stroke-width="4" opacity="${(1 - reach).toFixed(2)}"`)
          }),
          0.8,
        ) +
        within(`M${x - 300} ${y - 400}H${x + 300}V${y}H${x - 300}Z`, at(x, y + 18 * size + bob * 5 * size, small('gaga', isIn(moment, [0.4, 0.55]) ? 'happy' : 'open'), { size, turn: bob * 3 }))
      )
    }
    return (
      sky(1280, 330, ['#a9dcec', '#fdf3da']) +
      sun(300, 110, 44) +
      passing(moment, 1280, 1, cloud(240, 90, 1) + cloud(860, 130, 1.3)) +
      hill(1280, 720, 300, '#b3cfb4', random, 110) +
      hill(1280, 720, 326, '#93ba94', random, 50) +
      fading(['#a6dbdf', '#5aa7bd'], (fill) => box(0, 320, 1280, 400, fill)) +
      passing(
        moment,
        1280,
        1,
        faint(times(26, () => stroke(`M${random() * 1230} ${between(random, 344, 700)}q24-8 48 0`, '#fff', 4)), 0.55) +
          [180, 640, 1060].map((x, index) => ellipse(x, 400 + index * 26, 62, 15, '#7fb27a') + ellipse(x + 70, 414 + index * 26, 40, 10, '#8fc088')).join('') +
          at(700, 446, times(6, (index) => at(0, 0, path('M0 0C-14-20-8-44 0-52C8-44 14-20 0 0Z', index % 2 ? '#f7b7c4' : '#fbd3db'), { turn: -60 + index * 24 }))),
      ) +
      duck(400, 560, 1.7, 0) +
      duck(700, 566, 0.86, 0.2) +
      duck(870, 572, 0.8, 0.45) +
      duck(1032, 568, 0.82, 0.7) +
      passing(moment, 1280, 2, times(10, (index) => {
        const x = 60 + index * 128 + (index % 3) * 20
        return stroke(`M${x} 740Q${x + 6} 680 ${x + 14} ${640 + (index % 3) * 16}`, '#6a9a6c', 9) + ellipse(x + 15, 634 + (index % 3) * 16, 9, 26, '#9b6b4c')
      }))
    )
  },
}

const dance: Clip = {
  ...tall,
  seconds: 4,
  draw(moment, random) {
    const tone = tones[3] ?? tones[0]
    const beat = swing(moment, 4)
    const dip = Math.abs(swing(moment, 4))
    const note = (start: number, x: number, colour: string) => {
      const share = (moment + start) % 1
      return faint(
        at(x + Math.sin(share * 9) * 30, 640 - share * 480, ellipse(-12, 0, 17, 13, colour) + stroke('M3-2V-58Q26-50 28-28', colour, 7), { size: 0.8 + share * 0.6, turn: Math.sin(share * 8) * 14 }),
        Math.min(1, 4 * share, 2.5 * (1 - share)),
      )
    }
    return (
      room(720, 1280, tone, 0.9) +
      pane(
        110,
        130,
        500,
        760,
        fading(['#a9dcf0', '#f8f2da'], (fill) => box(0, 0, 500, 760, fill)) +
          passing(moment, 700, 1, cloud(120, 130, 1) + cloud(470, 260, 0.8)) +
          circle(60, 760, 170, tone.leaf) +
          circle(420, 790, 200, darker(tone.leaf, 0.08)),
        lighter(tone.accent, 0.45),
      ) +
      note(0, 180, '#6e8fc4') +
      note(0.36, 560, '#e4776b') +
      note(0.7, 400, '#7da67a') +
      stroke('M20 900C220 870 460 920 710 880', '#9b7358', 28) +
      times(6, (index) => at(60 + index * 124, 894, path('M0 0C-20-30-8-54 6-66C22-46 20-20 0 0Z', index % 2 ? tone.leaf : lighter(tone.leaf, 0.2)), { turn: index % 2 ? 160 : -20 })) +
      at(250, 892, squeezed(0, 0, 1 + dip * 0.05, 1 - dip * 0.06, small('douya', dip > 0.6 ? 'happy' : 'open')), { size: 1.62, turn: beat * 9 }) +
      at(500, 900, squeezed(0, 0, 1 + dip * 0.05, 1 - dip * 0.06, small('xiaotaiyang', dip > 0.6 ? 'happy' : 'open')), { size: 1.42, turn: beat * 9, isMirrored: true }) +
      plant(96, 1216, 1, tone, random)
    )
  },
}

const snow: Clip = {
  ...tall,
  seconds: 5,
  draw(moment, random) {
    const landing = 0.55
    const share = Math.min(moment / landing, 1)
    const flake = (x: number, y: number, size: number) =>
      at(x, y, times(3, (index) => at(0, 0, stroke('M0-20V20M-7-15L0-8L7-15M-7 15L0 8L7 15', '#fff', 5), { turn: index * 60 })), { size, turn: moment * 360 })
    const mood = moment < 0.12 ? 'open' : moment < landing ? 'up' : moment < 0.66 ? 'wide' : 'happy'
    const nose = [368, 803] as const
    return (
      sky(720, 1280, ['#9dbbd9', '#e9eff5']) +
      hill(720, 1280, 640, '#d6e2ee', random, 140) +
      times(6, (index) => pine(40 + index * 132, 800 - (index % 2) * 40, 1.15 + (index % 3) * 0.26, '#86a9a8', true)) +
      path('M0 800Q300 730 720 810V1280H0Z', '#fdfdff') +
      path('M0 1050Q360 990 720 1070V1280H0Z', '#e9f0f7') +
      falling(moment, random, 30, 1280, (x, y, size) => circle(x * 720, y, 3 + size * 4, '#fff')) +
      at(360, 1130, pet('chaiqi', 'sit', mood, { tail: swing(moment, moment > landing ? 10 : 5) * 12, head: swing(moment, 1) * 4 }), { size: 1.85 }) +
      (moment < 0.62 ? flake(nose[0] + Math.sin(share * 8) * 150 * (1 - share), -40 + (nose[1] + 40) * share - 40 * (1 - share), moment < landing ? 1.2 : 1.2 * (1 - eased(moment, landing, 0.62))) : '') +
      falling(moment, random, 22, 1280, (x, y, size) => circle(x * 720 + swing(moment, 1, size) * 16, y, 7 + size * 7, '#fff', 'opacity=".9"'))
    )
  },
}

const rain: Clip = {
  ...tall,
  seconds: 5,
  draw(moment, random) {
    const tone = { wall: '#cfd3e2', floor: '#a98f8a', cloth: '#7f8fb8', accent: '#ee9a6a', leaf: '#6f9f83' }
    const view =
      fading(['#51608a', '#a5adc0'], (fill) => box(0, 0, 520, 800, fill)) +
      skyline(520, 800, '#5d6b8f', '#ffdf9a', random, 470) +
      glow(160, 660, 190, '#ffdf9a', 0.45) +
      falling(moment, random, 46, 800, (x, y, size) => stroke(`M${x * 540} ${y}l-7 ${26 + size * 20}`, '#fff', 3, 'opacity=".55"'))
    const drops = times(9, () => {
      const [x, start] = [between(random, 20, 500), random()]
      const y = ((start + moment) % 1) * 860 - 30
      return at(x, y, faint(path('M0-16C10 0 9 12 0 12C-9 12-10 0 0-16Z', '#fff') + stroke('M0-18V-74', '#fff', 3), 0.6))
    })
    return (
      room(720, 1280, tone, 0.9) +
      pane(100, 90, 520, 800, view + drops, '#8a86b4') +
      lamp(660, 1190, 1.5, { ...tone, accent: '#e8a15a' }) +
      glow(600, 700, 360, '#ffd9a0', 0.35) +
      box(20, 930, 680, 42, '#e9dccb', 10) +
      box(44, 972, 632, 16, '#4b2038', 4, 'opacity=".12"') +
      mug(140, 930, tone.accent) +
      at(392, 934, pet('meiqiu', 'back', 'open', { tail: swing(moment, 2) * 14, head: swing(moment, 1, 0.1) * 7 }), { size: 1.6 }) +
      rug(360, 1230, 340, 60, '#b7a4cf')
    )
  },
}

const munch: Clip = {
  ...tall,
  seconds: 5,
  draw(moment, random) {
    const eaten = eased(moment, 0.08, 0.74)
    const isChewing = isIn(moment, [0.08, 0.86])
    const chew = isChewing ? Math.abs(swing(moment, 13)) : 0
    const isNew = moment > 0.92
    const mood = moment > 0.76 && moment < 0.94 ? 'happy' : isIn(moment, [0.3, 0.33], [0.55, 0.58]) ? 'asleep' : 'open'
    const length = isNew ? eased(moment, 0.92, 1) : 1 - eaten
    const petals = ['#ef7f73', '#f7b64c', '#f3a0b4', '#fff3dc', '#b49ad6']
    const butterfly = (x: number, y: number, colour: string, start: number) => {
      const flap = 0.35 + 0.65 * Math.abs(swing(moment, 12, start))
      const wings = ellipse(18, -10, 20, 24, colour) + ellipse(14, 16, 14, 16, lighter(colour, 0.3))
      return at(x, y, squeezed(0, 0, flap, 1, wings) + squeezed(0, 0, -flap, 1, wings) + stroke('M0-18V22', '#5a4540', 6), { turn: swing(moment, 1, start) * 20 })
    }
    return (
      sky(720, 1280, ['#aadbeb', '#f9f4dc']) +
      passing(moment, 900, 1, cloud(200, 150, 1.2) + cloud(640, 270, 0.9)) +
      hill(720, 1280, 620, '#cfe3b0', random, 90) +
      tree(110, 800, 1.5, '#86b684', random) +
      tree(650, 780, 1.2, '#98c48c', random) +
      hill(720, 1280, 780, '#a9d08c', random, 30) +
      grass(720, 830, 1280, '#7fb06c', random, 50) +
      times(8, (index) => at(40 + index * 94, 930 + (index % 2) * 26, tulip(0, 0, 1.1, petals[index % 5] ?? '#fff', '#5f9a62'), { turn: swing(moment, 2, index / 8) * 4 })) +
      at(380, 1130 - chew * 4, pet('tutu', 'loaf', mood, { head: swing(moment, 2) * 2 }), { size: 1.75 }) +
      (length > 0.04
        ? at(275, 985 + chew * 6, squeezed(0, 0, length, length, path('M0 0C-60 0-120 30-190 100C-120 110-40 90 0 14Z', '#6fae62') + stroke('M0 6C-60 20-110 50-170 92', '#9fd08a', 7)), { turn: chew * 6 })
        : '') +
      butterfly(520 + swing(moment) * 120, 640 + swing(moment, 2, 0.2) * 60, '#f2a65a', 0) +
      butterfly(170 + swing(moment, 1, 0.5) * 70, 560 + swing(moment, 2, 0.6) * 50, '#8aa7e0', 0.3) +
      times(6, (index) => at(50 + index * 130, 1290, tulip(0, 0, 1.5, petals[(index + 2) % 5] ?? '#fff', '#4f8a56'), { turn: swing(moment, 2, index / 6 + 0.3) * 4 }))
    )
  },
}

const wand: Clip = {
  ...tall,
  seconds: 4,
  draw(moment, random) {
    const tone = tones[1] ?? tones[0]
    const reach = swing(moment, 2)
    const leap = Math.sin(eased(moment, 0.6, 0.86) * Math.PI)
    const crouch = Math.sin(eased(moment, 0.5, 0.64) * Math.PI)
    const [x, y] = [360 + reach * 210, 560 - Math.abs(reach) * 70]
    const feather = times(5, (index) => at(0, 0, ellipse(0, 42, 13, 44, index % 2 ? tone.accent : '#7fb0d0'), { turn: -44 + index * 22 - swing(moment, 2, 0.15) * 30 }))
    return (
      room(720, 1280, tone, 0.74) +
      shelf(60, 250, 300, tone, random) +
      plant(628, 980, 1.5, tone, random) +
      rug(360, 1110, 330, 92, tone.cloth) +
      ellipse(360, 1110, 150 - leap * 50, 20 - leap * 6, '#3b2440', 'opacity=".16"') +
      at(
        360,
        1110 - leap * 190,
        squeezed(
          0,
          0,
          1 + crouch * 0.06 - leap * 0.04,
          1 - crouch * 0.1 + leap * 0.06,
          pet('buding', 'sit', leap > 0.3 ? 'wide' : reach < -0.35 ? 'left' : reach > 0.35 ? 'right' : 'up', { head: reach * 8, tail: swing(moment, 6) * 12 }),
        ),
        { size: 1.72 },
      ) +
      stroke(`M470 -20Q${(470 + x) / 2 + reach * 40} 260 ${x} ${y}`, '#8d6a55', 5) +
      at(x, y, feather)
    )
  },
}

const float: Clip = {
  ...wide,
  seconds: 6,
  draw(moment, random) {
    const [x, y] = [600 + swing(moment) * 60, 470 + swing(moment, 2) * 12]
    const ripple = (start: number) => {
      const share = (moment * 2 + start) % 1
      return ellipse(x, y + 40, 300 + share * 190, 96 + share * 60, 'none', `stroke="#fff" stroke-width="6" opacity="${(0.6 * (1 - share)).toFixed(2)}"`)
    }
    return (
      fading(['#83d6e6', '#45aecb'], (fill) => box(0, 0, 1280, 720, fill)) +
      faint(
        times(30, () => {
          const [left, top, start] = [random() * 1280, between(random, 140, 710), random()]
          return stroke(`M${left + swing(moment, 1, start) * 24} ${top}q24-16 48 0t48 0`, '#fff', 6)
        }),
        0.5,
      ) +
      box(0, 0, 1280, 96, '#f6e7cb') +
      faint(times(11, (index) => stroke(`M${index * 128} 0V96`, '#d3bd92', 4)), 0.6) +
      box(0, 96, 1280, 18, '#fffaf2') +
      at(1120, 90, path('M-70 0V-70Q0-90 70-70V0Z', '#ef8a7d') + stroke('M-70-50H70M-70-24H70', '#fffaf2', 10)) +
      ripple(0) +
      ripple(0.5) +
      at(
        x,
        y,
        faint(ellipse(0, 70, 300, 80, '#2f7f9c'), 0.3) +
          ellipse(0, 20, 290, 106, '#e9a33b') +
          ellipse(0, 4, 196, 56, '#3f93ae') +
          at(0, 26, pet('jimao', 'peek', isIn(moment, [0.2, 0.6]) ? 'asleep' : 'happy', { head: swing(moment, 1, 0.2) * 5 }), { size: 1.6 }) +
          path('M-290 20Q0 130 290 20Q282 122 0 134Q-282 122-290 20Z', '#f7c04a') +
          times(5, (index) => path(`M${-210 + index * 96} ${66 + Math.sin((index / 4) * Math.PI) * 14}h44l-8 44h-30Z`, '#fffaf2', 'opacity=".85"')),
        { turn: swing(moment, 2, 0.2) * 2.5 },
      ) +
      at(1090 - swing(moment, 1, 0.1) * 40, 350 + swing(moment, 2, 0.4) * 16, ball(0, 0, 62, '#ef7f73'), { turn: swing(moment) * 30 }) +
      at(150 + swing(moment, 1, 0.4) * 30, 330 + swing(moment, 2) * 8, small('gaga'), { size: 0.8, isMirrored: true })
    )
  },
}

const drawings = { wand, run, tank, snow, pond, munch, dance, rain, float, wheel }
export type ClipName = keyof typeof drawings
export const clips: Record<ClipName, Clip> = drawings

export function drawClip(name: ClipName, moment: number): Picture {
  const { width, height, draw } = clips[name]
  return pictureOf(width, height, draw(moment, randomFrom(name)))
}
