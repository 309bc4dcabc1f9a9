import { at, between, blob, both, box, circle, darker, ellipse, fading, faint, glow, lighter, mix, path, pickFrom, stroke, times, within, type Random } from './shapes.ts'

/** Colours that go together in one picture. */
export interface Tone {
  wall: string
  floor: string
  cloth: string
  accent: string
  leaf: string
}

export const tones: [Tone, ...Tone[]] = [
  { wall: '#f6e3cf', floor: '#dcb48c', cloth: '#7fb0a6', accent: '#ee8e72', leaf: '#7da67a' },
  { wall: '#d8e5de', floor: '#c9a482', cloth: '#f0b27a', accent: '#e4776b', leaf: '#6f9f83' },
  { wall: '#dfe4f1', floor: '#bfa08c', cloth: '#f2c6c2', accent: '#6e8fc4', leaf: '#86ab86' },
  { wall: '#f3d9d3', floor: '#d3a789', cloth: '#8aa7c7', accent: '#f0b44c', leaf: '#80a57c' },
  { wall: '#f7ebc9', floor: '#cfa476', cloth: '#e48b6a', accent: '#5d9c98', leaf: '#7fa968' },
  { wall: '#cfe3e6', floor: '#d9bc98', cloth: '#f4cf7c', accent: '#ef8a7d', leaf: '#669a86' },
  { wall: '#e5dcec', floor: '#c7a593', cloth: '#f3b9a0', accent: '#8d7fc0', leaf: '#86aa8e' },
  { wall: '#dbe6c9', floor: '#cda67c', cloth: '#f5e2c0', accent: '#e0805c', leaf: '#6a9a6c' },
]

// Indoors

export function room(w: number, h: number, { wall, floor }: Tone, ground = 0.68): string {
  const y = h * ground
  return (
    fading([lighter(wall, 0.25), wall], (fill) => box(0, 0, w, y, fill)) + fading([floor, darker(floor, 0.12)], (fill) => box(0, y, w, h - y, fill)) +
    box(0, y - 16, w, 16, lighter(wall, 0.6)) + faint(times(5, (index) => stroke(`M${(index * w) / 4 - 40} ${y}L${((index - 2) * w) / 2.4 + w / 2} ${h}`, darker(floor, 0.25), 3)), 0.35)
  )
}

export function frame(x: number, y: number, width: number, height: number, tone: Tone, random: Random): string {
  const inner = pickFrom(random, [
    circle(0, height * 0.1, width * 0.24, tone.accent) + path(`M${-width} ${height / 2}Q0 0 ${width} ${height / 2}Z`, tone.leaf),
    stroke(`M0 ${height * 0.4}V${-height * 0.1}`, tone.leaf, 6) + both(path(`M0 ${height * 0.1}C-40 0-44-30-40-44C-14-36 0-10 0 ${height * 0.1}Z`, tone.leaf)) + circle(0, -height * 0.2, 18, tone.accent),
    at(0, 6, ellipse(0, 14, 24, 19, tone.accent) + both(ellipse(-24, -8, 10, 13, tone.accent) + ellipse(-9, -20, 9, 12, tone.accent))),
  ])
  return (
    box(x - width / 2 + 5, y - height / 2 + 8, width, height, '#4b2038', 6, 'opacity=".12"') + box(x - width / 2, y - height / 2, width, height, '#fffaf2', 6) +
    at(x, y, within(`M${-width / 2 + 14} ${-height / 2 + 14}H${width / 2 - 14}V${height / 2 - 14}H${-width / 2 + 14}Z`, box(-width, -height, width * 2, height * 2, mix(tone.wall, tone.cloth, 0.35)) + inner))
  )
}

export function plant(x: number, y: number, size: number, tone: Tone, random: Random): string {
  const leaf = tone.leaf
  const kind = Math.floor(random() * 3)
  const leaves =
    kind === 0 ? times(7, (index) => at(0, -70, path('M0 0C-26-40-22-100 0-136C22-100 26-40 0 0Z', index % 2 ? leaf : darker(leaf, 0.12)) + stroke('M0-10V-110', lighter(leaf, 0.3), 3), { turn: -66 + index * 22, size: 0.86 + (index % 3) * 0.16 }))
    : kind === 1 ? times(9, (index) => stroke(`M0-66Q${(index - 4) * 14}-130 ${(index - 4) * 32} ${-170 + Math.abs(index - 4) * 20}`, darker(leaf, 0.1), 5) + circle((index - 4) * 32, -170 + Math.abs(index - 4) * 20, 24, index % 2 ? leaf : lighter(leaf, 0.16)))
    : times(5, (index) => stroke(`M${(index - 2) * 12}-60C${(index - 2) * 16}-120 ${(index - 2) * 26}-150 ${(index - 2) * 34} ${-190 + Math.abs(index - 2) * 34}`, index % 2 ? leaf : darker(leaf, 0.14), 26))
  return at(x, y, ellipse(6, -2, 62, 12, '#4b2038', 'opacity=".14"') + leaves + path('M-50-78H50L38 0H-38Z', tone.accent) + box(-56, -86, 112, 20, lighter(tone.accent, 0.25), 6), { size })
}

export const lamp = (x: number, y: number, size: number, tone: Tone) =>
  at(x, y, glow(0, -330, 210, '#fff1b8', 0.75) + ellipse(0, -2, 46, 10, darker(tone.accent, 0.3)) + stroke('M0-4V-300', darker(tone.accent, 0.3), 9) + path('M-44-384H44L78-280H-78Z', lighter(tone.accent, 0.45)), { size })

export const shelf = (x: number, y: number, width: number, tone: Tone, random: Random) => {
  const colours: [string, ...string[]] = [tone.accent, tone.cloth, tone.leaf, '#f5dfb8', '#7f8fb0']
  let place = x + 10
  let books = ''
  while (place < x + width - 60) {
    const [thick, tall] = [between(random, 18, 34), between(random, 70, 112)]
    books += at(place, y, box(0, -tall, thick, tall, pickFrom(random, colours), 3) + box(4, -tall + 14, thick - 8, 5, '#fff', 2, 'opacity=".5"'), { turn: random() > 0.88 ? 7 : 0 })
    place += thick + 3
  }
  return box(x, y + 14, width, 10, '#4b2038', 2, 'opacity=".1"') + books + box(x, y, width, 16, darker(tone.floor, 0.12), 4)
}

/** A window with its view. */
export function pane(x: number, y: number, width: number, height: number, view: string, curtain?: string): string {
  const frameColour = '#fffaf2'
  return (
    box(x - 14, y - 14, width + 28, height + 28, frameColour, 8) + within(`M${x} ${y}h${width}v${height}h${-width}Z`, at(x, y, view)) +
    box(x + width / 2 - 6, y, 12, height, frameColour) + box(x, y + height * 0.42, width, 10, frameColour) + box(x - 30, y + height + 10, width + 60, 22, lighter('#e8d2b8', 0.3), 5) +
    (curtain
      ? path(`M${x - 50} ${y - 40}H${x + width * 0.26}C${x + width * 0.2} ${y + height * 0.5} ${x - 10} ${y + height * 0.7} ${x - 20} ${y + height + 30}H${x - 60}Z`, curtain, 'opacity=".94"') +
        path(`M${x + width + 50} ${y - 40}H${x + width * 0.74}C${x + width * 0.8} ${y + height * 0.5} ${x + width + 10} ${y + height * 0.7} ${x + width + 20} ${y + height + 30}H${x + width + 60}Z`, darker(curtain, 0.06), 'opacity=".94"') +
        faint(stroke(`M${x - 10} ${y - 30}Q${x} ${y + height * 0.5} ${x - 34} ${y + height}M${x + width + 10} ${y - 30}Q${x + width} ${y + height * 0.5} ${x + width + 34} ${y + height}`, darker(curtain, 0.3), 5), 0.25) +
        stroke(`M${x - 70} ${y - 42}H${x + width + 70}`, darker(curtain, 0.4), 9)
      : '')
  )
}

export const cushion = (x: number, y: number, colour: string, turn = 0) =>
  at(x, y, path('M-60-50Q0-64 60-50Q74 0 60 50Q0 64-60 50Q-74 0-60-50Z', colour) + faint(path('M-60 50Q0 64 60 50Q70 20 68 4Q0 40-68 4Q-70 20-60 50Z', '#4b2038'), 0.1) + stroke('M-24-18L24 18M24-18L-24 18', lighter(colour, 0.35), 5), { turn })

export const bowl = (x: number, y: number, colour: string, food = '#b98252') =>
  at(x, y, ellipse(0, 4, 96, 13, '#3b2440', 'opacity=".16"') + ellipse(0, -50, 78, 20, darker(colour, 0.25)) + times(11, (index) => circle(-56 + index * 11.2, -54 - (index % 3) * 7, 10, index % 2 ? food : lighter(food, 0.2))) + path('M-78-50C-60-30 60-30 78-50L94 0Q0 14-94 0Z', colour) + at(0, -16, ellipse(0, 4, 9, 7, '#fff') + both(circle(-10, -5, 4, '#fff') + circle(-4, -10, 4, '#fff')), { size: 1.1 }))

export const ball = (x: number, y: number, r: number, colour: string) =>
  ellipse(x, y + r, r, r * 0.16, '#3b2440', 'opacity=".16"') + circle(x, y, r, colour) + within(`M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`, stroke(`M${x - r} ${y - r * 0.5}Q${x} ${y + r * 0.2} ${x + r} ${y - r * 0.5}`, '#fffaf0', r * 0.2) + ellipse(x + r * 0.4, y + r * 0.7, r, r * 0.6, '#4b2038', 'opacity=".12"'))

export const yarn = (x: number, y: number, r: number, colour: string) =>
  stroke(`M${x + r * 0.4} ${y + r * 0.9}C${x + r * 3} ${y + r * 1.4} ${x + r * 2} ${y - r} ${x + r * 4} ${y + r * 0.6}`, colour, r * 0.13) + ellipse(x, y + r, r, r * 0.16, '#3b2440', 'opacity=".16"') + circle(x, y, r, colour) +
  faint(at(x, y, times(4, (index) => stroke(`M${-r * 0.8} ${-r * 0.4 + index * r * 0.28}Q0 ${-r + index * r * 0.3} ${r * 0.85} ${-r * 0.3 + index * r * 0.28}`, darker(colour, 0.3), r * 0.08)), { turn: 24 }), 0.6)

export const mouse = (x: number, y: number, colour: string) =>
  at(x, y, stroke('M44-10C80-14 70-40 96-36', colour, 5) + path('M-56-4C-40-44 30-50 46-8Q46 0 34 0H-44Z', colour) + circle(-12, -34, 13, darker(colour, 0.12)) + circle(-12, -34, 7, '#f2b3a8') + circle(-34, -16, 4, '#3a2629'))

export const rug = (x: number, y: number, rx: number, ry: number, colour: string) =>
  ellipse(x, y, rx, ry, colour) + ellipse(x, y, rx * 0.86, ry * 0.84, 'none', `stroke="${lighter(colour, 0.45)}" stroke-width="8" stroke-dasharray="22 14"`) + ellipse(x, y, rx * 0.64, ry * 0.6, lighter(colour, 0.2))

export const mug = (x: number, y: number, colour: string) =>
  at(x, y, stroke('M22-40C52-44 52-8 22-14', colour, 9) + box(-30, -56, 56, 56, colour, 10) + faint(stroke('M-12-70q-8-12 0-22t0-22M8-70q-8-12 0-22t0-22', '#fff', 6), 0.7))

export const balloon = (x: number, y: number, colour: string, string = 220) =>
  stroke(`M${x} ${y + 60}Q${x + 16} ${y + 60 + string / 2} ${x} ${y + 60 + string}`, darker(colour, 0.2), 3) + ellipse(x, y, 46, 56, colour) + path(`M${x - 9} ${y + 64}L${x} ${y + 53}L${x + 9} ${y + 64}Z`, colour) + ellipse(x - 16, y - 22, 10, 16, '#fff', 'opacity=".45"')

export const bunting = (w: number, y: number, tone: Tone) =>
  stroke(`M0 ${y}Q${w / 2} ${y + 90} ${w} ${y}`, lighter(tone.wall, 0.6), 5) +
  times(9, (index) => {
    const share = (index + 0.5) / 9
    return at(w * share, y + 180 * share * (1 - share), path('M-27 0H27L0 50Z', [tone.accent, tone.cloth, '#f5cf63', tone.leaf][index % 4] ?? tone.accent))
  })

export const cake = (x: number, y: number, colour: string) =>
  at(x, y, ellipse(0, 0, 120, 16, '#fffaf2') + box(-84, -74, 168, 72, lighter(colour, 0.35), 12) + path('M-84-60V-84Q-84-100-66-100H66Q84-100 84-84V-60Q70-34 56-56Q42-34 28-54Q14-30 0-54Q-14-34-28-54Q-42-30-56-54Q-72-36-84-60Z', '#fffaf2') + times(3, (index) => box(-34 + index * 30, -140, 9, 42, ['#ef8a7d', '#6e8fc4', '#7fb0a6'][index] ?? colour, 4) + glow(-30 + index * 30, -152, 34, '#ffd76a', 0.8) + path(`M${-30 + index * 30}-164q9 14 0 22q-9-8 0-22Z`, '#ffb938')) + both(circle(-58, -104, 11, '#e5645a')))

export const gift = (x: number, y: number, size: number, colour: string, ribbon: string) =>
  at(x, y, box(-50, -80, 100, 80, colour, 6) + box(-9, -80, 18, 80, ribbon) + box(-56, -94, 112, 22, lighter(colour, 0.15), 6) + box(-9, -94, 18, 22, ribbon) + both(stroke('M0-96C-40-130-50-100-4-96', ribbon, 9)), { size })

export const lantern = (x: number, y: number, size: number) =>
  at(x, y, stroke('M0-90V-50M0 52V90', '#e3b04b', 5) + glow(0, 0, 120, '#ffb46b', 0.45) + ellipse(0, 0, 62, 50, '#d8473c') + faint(ellipse(0, 0, 36, 50, 'none', 'stroke="#f4b266" stroke-width="4"') + stroke('M0-50V50', '#f4b266', 4), 0.8) + box(-24, -58, 48, 12, '#e3b04b', 4) + box(-24, 46, 48, 12, '#e3b04b', 4) + stroke('M-8 90V112M0 90V118M8 90V112', '#d8473c', 4), { size })

// Outdoors

export const sun = (x: number, y: number, r: number) => glow(x, y, r * 3, '#fff3c4', 0.8) + circle(x, y, r, '#ffe08a')
export const moon = (x: number, y: number, r: number) => glow(x, y, r * 3.4, '#fff6d5', 0.5) + circle(x, y, r, '#fff2c9') + faint(circle(x - r * 0.3, y + r * 0.2, r * 0.2, '#e3cf9a') + circle(x + r * 0.35, y - r * 0.25, r * 0.14, '#e3cf9a'), 0.7)
export const stars = (w: number, h: number, random: Random, count = 26) =>
  times(count, () => circle(random() * w, random() * h, between(random, 1.6, 4), '#fff8dc', `opacity="${(0.4 + random() * 0.6).toFixed(2)}"`))

export const cloud = (x: number, y: number, size: number, colour = '#ffffff', opacity = 0.85) =>
  at(x, y, faint(ellipse(0, 0, 96, 26, colour) + circle(-36, -14, 30, colour) + circle(8, -26, 40, colour) + circle(50, -10, 26, colour), opacity), { size })

export const hill = (w: number, h: number, y: number, colour: string, random: Random, rise = 60) =>
  path(`M-10 ${y}C${w * 0.2} ${y - rise * (0.5 + random())} ${w * 0.36} ${y - rise * random()} ${w * 0.55} ${y - rise * 0.4}S${w * 0.9} ${y - rise * (0.4 + random())} ${w + 10} ${y - rise * 0.2}V${h + 10}H-10Z`, colour)

export function tree(x: number, y: number, size: number, colour: string, random: Random): string {
  const crown = blob(0, -230, 110, 118, random, 0.12, 9)
  return at(x, y, ellipse(4, 0, 70, 12, '#3b2440', 'opacity=".13"') + path('M-13 0L-9-170H9L15 0Z', '#96705a') + stroke('M0-120L34-170', '#96705a', 9) + path(crown, colour) + within(crown, faint(path(blob(50, -180, 110, 90, random, 0.12, 8), darker(colour, 0.5)), 0.2) + times(7, () => circle(between(random, -80, 60), between(random, -320, -200), between(random, 8, 18), lighter(colour, 0.25), 'opacity=".55"'))), { size })
}

export const pine = (x: number, y: number, size: number, colour: string, hasSnow = false) =>
  at(x, y, box(-11, -40, 22, 42, '#8d6a55') + times(3, (index) => path(`M0 ${-250 + index * 56}L${64 + index * 18} ${-130 + index * 50}Q0 ${-112 + index * 50} ${-64 - index * 18} ${-130 + index * 50}Z`, index % 2 ? darker(colour, 0.08) : colour) + (hasSnow ? path(`M0 ${-250 + index * 56}L${30 + index * 8} ${-194 + index * 54}Q${10} ${-206 + index * 54} 0 ${-190 + index * 54}Q-10 ${-206 + index * 54} ${-30 - index * 8} ${-194 + index * 54}Z`, '#fff') : '')), { size })

export const bush = (x: number, y: number, size: number, colour: string) =>
  at(x, y, circle(-50, -30, 44, darker(colour, 0.07)) + circle(44, -34, 48, darker(colour, 0.05)) + circle(0, -54, 56, colour) + box(-96, -40, 190, 42, colour, 20) + faint(circle(-14, -74, 12, '#fff') + circle(30, -50, 8, '#fff'), 0.18), { size })

export const flower = (x: number, y: number, size: number, colour: string, leaf: string) =>
  at(x, y, stroke('M0 0Q6-30 0-60', leaf, 5) + path('M2-20Q24-40 34-30Q24-12 2-14Z', leaf) + times(5, (index) => at(0, -66, ellipse(0, -14, 9, 13, colour), { turn: index * 72 })) + circle(0, -66, 8, '#ffd667'), { size })

export const tulip = (x: number, y: number, size: number, colour: string, leaf: string) =>
  at(x, y, stroke('M0 0V-70', leaf, 6) + path('M0-6C-30-20-30-60-26-70C-10-56-2-36 0-6Z', leaf) + path('M-20-76C-24-108-20-116-16-118L-7-106L0-120L7-106L16-118C20-116 24-108 20-76Q0-60-20-76Z', colour), { size })

export function grass(w: number, y: number, h: number, colour: string, random: Random, count = 40): string {
  return faint(times(count, () => { const [x, top] = [random() * w, y + random() * (h - y)]; return stroke(`M${x - 7} ${top - 15}L${x} ${top}L${x + 4} ${top - 19}`, colour, 4) }), 0.5)
}

export function skyline(w: number, y: number, colour: string, lit: string, random: Random, tall = 260): string {
  let x = -20
  let houses = ''
  while (x < w) {
    const [width, height] = [between(random, 54, 110), between(random, tall * 0.4, tall)]
    houses += box(x, y - height, width + 1, height, random() > 0.5 ? colour : lighter(colour, 0.08), 4)
    for (let row = 0; row < height / 36 - 1; row++)
      for (let column = 0; column < Math.floor(width / 26); column++) if (random() > 0.45) houses += box(x + 12 + column * 24, y - height + 16 + row * 34, 11, 16, lit, 2, 'opacity=".8"')
    x += width
  }
  return houses
}

export const streetLamp = (x: number, y: number, size: number) =>
  at(x, y, glow(0, -330, 190, '#ffdf93', 0.7) + stroke('M0 0V-300', '#4a4a5e', 10) + path('M-26-310H26L34-360H-34Z', '#ffe8a6') + path('M-40-360H40L0-390Z', '#4a4a5e') + box(-16, -14, 32, 14, '#4a4a5e', 4), { size })

export const bench = (x: number, y: number, size: number, colour: string) =>
  at(x, y, ellipse(0, 2, 170, 12, '#3b2440', 'opacity=".13"') + stroke('M-120 0V-150M120 0V-150', '#5e5a66', 11) + times(3, (index) => box(-150, -160 + index * 28, 300, 20, colour, 6)) + box(-156, -72, 312, 22, darker(colour, 0.1), 6), { size })

export const umbrella = (x: number, y: number, size: number, colour: string) =>
  at(x, y, stroke('M0 0L24-300', '#f5e7cf', 10) + at(24, -300, path('M-170 60C-160-60 160-60 170 60Q128 30 85 60Q42 30 0 60Q-42 30-85 60Q-128 30-170 60Z', colour) + path('M-85 60C-70-40-20-40 0-30C20-40 70-40 85 60Q42 30 0 60Q-42 30-85 60Z', '#fffaf0'), { turn: 5 }), { size })

export const tent = (x: number, y: number, size: number, colour: string) =>
  at(x, y, ellipse(0, 2, 230, 16, '#3b2440', 'opacity=".16"') + path('M-210 0L0-260L210 0Z', colour) + path('M0-260L210 0H90Z', darker(colour, 0.12)) + path('M0-210L-84 0H84Z', '#ffe4a0') + path('M0-210L-84 0H-50Q-14-90 0-210Z', lighter(colour, 0.3)) + path('M0-210L84 0H50Q14-90 0-210Z', lighter(colour, 0.2)), { size })

export const fire = (x: number, y: number, size: number) =>
  at(x, y, glow(0, -40, 200, '#ffb45e', 0.6) + stroke('M-50 0L50-14M50 0L-50-14', '#7b5a48', 18) + path('M0-120C40-80 54-50 40-20Q0 0-40-20C-54-50-20-70 0-120Z', '#f58a3c') + path('M2-74C24-50 26-34 18-18Q0-8-18-18C-26-40-8-50 2-74Z', '#ffd35c'), { size })

export const bubbles = (x: number, y: number, width: number, height: number, random: Random, count = 20) =>
  times(count, () => { const r = between(random, 8, 30); return at(x + random() * width, y + random() * height, circle(0, 0, r, '#ffffff', 'opacity=".55"') + circle(-r * 0.3, -r * 0.3, r * 0.26, '#fff')) })

export const foam = (x: number, y: number, width: number, random: Random, size = 1) =>
  times(Math.round(width / (26 * size)), (index) => circle(x + index * 26 * size + 13, y - random() * 12 * size, between(random, 22, 36) * size, index % 3 ? '#ffffff' : '#eef6fb'))
