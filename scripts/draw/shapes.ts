/** A picture as SVG text. */
export interface Picture {
  width: number
  height: number
  svg: string
}

/** The number for the next `id` in the SVG. It starts at 0 again after each picture. */
let ids = 0

export function pictureOf(width: number, height: number, content: string): Picture {
  ids = 0
  return { width, height, svg: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>` }
}

export type Random = () => number

/** Returns a random number generator. The same seed always produces the same numbers. */
export function randomFrom(seed: string): Random {
  let state = 2166136261
  for (const letter of seed) state = Math.imul(state ^ letter.charCodeAt(0), 16777619)
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let value = Math.imul(state ^ (state >>> 15), 1 | state)
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value
    return ((value ^ (value >>> 14)) >>> 0) / 4294967296
  }
}

export function between(random: Random, low: number, high: number): number {
  return low + random() * (high - low)
}

export function pickFrom<Item>(random: Random, items: readonly [Item, ...Item[]]): Item {
  return items[Math.floor(random() * items.length)] ?? items[0]
}

export function times(count: number, draw: (index: number) => string): string {
  return Array.from({ length: count }, (_, index) => draw(index)).join('')
}

/** Returns a number that rises from 0 to 1 between two moments. It rises slowly at the beginning and at the end. */
export function eased(moment: number, from: number, to: number): number {
  const share = Math.min(Math.max((moment - from) / (to - from), 0), 1)
  return share * share * (3 - 2 * share)
}

function parts(colour: string): number[] {
  return [1, 3, 5].map((start) => parseInt(colour.slice(start, start + 2), 16))
}

export function mix(one: string, other: string, share: number): string {
  const [from, to] = [parts(one), parts(other)]
  return (
    '#' +
    from
      .map((value, index) =>
        Math.round(value + ((to[index] ?? 0) - value) * share)
          .toString(16)
          .padStart(2, '0'),
      )
      .join('')
  )
}

export const darker = (colour: string, share = 0.15) => mix(colour, '#4a2f3f', share)
export const lighter = (colour: string, share = 0.3) => mix(colour, '#fffaf0', share)

const n = (value: number) => String(Math.round(value * 10) / 10)

export const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`
export const circle = (x: number, y: number, r: number, fill: string, more = '') => ellipse(x, y, r, r, fill, more)
export const ellipse = (x: number, y: number, rx: number, ry: number, fill: string, more = '') =>
  `<ellipse cx="${n(x)}" cy="${n(y)}" rx="${n(rx)}" ry="${n(ry)}" fill="${fill}" ${more}/>`
export const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0, more = '') =>
  `<rect x="${n(x)}" y="${n(y)}" width="${n(Math.max(width, 0))}" height="${n(Math.max(height, 0))}" rx="${n(radius)}" fill="${fill}" ${more}/>`
/** A line with round ends. */
export const stroke = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${n(width)}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`

interface Place {
  size?: number
  turn?: number
  isMirrored?: boolean
}

export function at(x: number, y: number, content: string, { size = 1, turn = 0, isMirrored = false }: Place = {}): string {
  return `<g transform="translate(${n(x)} ${n(y)}) rotate(${n(turn)}) scale(${isMirrored ? -size : size} ${size})">${content}</g>`
}

/** A shape and its mirror image. */
export const both = (content: string) => content + `<g transform="scale(-1 1)">${content}</g>`
export const faint = (content: string, opacity: number) => `<g opacity="${opacity}">${content}</g>`

/** Clips the content to a path. */
export function within(d: string, content: string): string {
  const id = `clip${ids++}`
  return `<clipPath id="${id}"><path d="${d}"/></clipPath><g clip-path="url(#${id})">${content}</g>`
}

/** Calls `draw` with a gradient as the fill colour. The gradient runs from top to bottom, or from left to right if `isAcross` is true. */
export function fading(colours: string[], draw: (fill: string) => string, isAcross = false): string {
  const id = `fade${ids++}`
  const stops = colours.map((colour, index) => `<stop offset="${n(index / (colours.length - 1))}" stop-color="${colour}"/>`).join('')
  return (
    `<linearGradient id="${id}" x1="0" y1="0" x2="${isAcross ? 1 : 0}" y2="${isAcross ? 0 : 1}">${stops}</linearGradient>` +
    draw(`url(#${id})`)
  )
}

/** A round glow that fades out towards its edge. */
export function glow(x: number, y: number, r: number, colour: string, opacity = 0.6): string {
  const id = `glow${ids++}`
  return (
    `<radialGradient id="${id}"><stop offset="0" stop-color="${colour}" stop-opacity="${opacity}"/>` +
    `<stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>` +
    circle(x, y, r, `url(#${id})`)
  )
}

/** Returns an uneven round outline, for example for the top of a tree. */
export function blob(x: number, y: number, rx: number, ry: number, random: Random, unevenness = 0.15, corners = 8): string {
  const points = Array.from({ length: corners }, (_, index) => {
    const angle = (index / corners) * Math.PI * 2
    const reach = 1 + (random() - 0.5) * 2 * unevenness
    return [x + Math.cos(angle) * rx * reach, y + Math.sin(angle) * ry * reach] as const
  })
  return smooth(points)
}

function smooth(points: (readonly [number, number])[]): string {
  const middle = (one: readonly [number, number], other: readonly [number, number]) =>
    [(one[0] + other[0]) / 2, (one[1] + other[1]) / 2] as const
  const first = points[0] ?? [0, 0]
  const start = middle(points.at(-1) ?? first, first)
  const curves = points.map((point, index) => {
    const [endX, endY] = middle(point, points[(index + 1) % points.length] ?? first)
    return `Q${n(point[0])} ${n(point[1])} ${n(endX)} ${n(endY)}`
  })
  return `M${n(start[0])} ${n(start[1])}${curves.join('')}Z`
}
