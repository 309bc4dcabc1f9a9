import { at, both, box, circle, darker, ellipse, faint, glow, lighter, mix, path, stroke, within } from './shapes.ts'

/** The appearance of one cat, dog or rabbit. */
export interface Look {
  kind: 'cat' | 'dog' | 'rabbit'
  ears: 'cat' | 'folded' | 'prick' | 'bat' | 'flop' | 'tipped' | 'long' | 'lop'
  fur?: 'long' | 'curly'
  base: string
  /** The colour of the light parts of the fur, such as the muzzle. */
  light: string
  /** The colour of the dark parts of the fur, such as stripes. */
  dark: string
  pattern: 'plain' | 'tabby' | 'bicolour' | 'calico' | 'points' | 'cheeks' | 'mask' | 'blaze' | 'patch' | 'tan'
  eyes?: string
  neck?: { kind: 'bell' | 'tag' | 'scarf' | 'bow'; colour: string }
  tail: 'long' | 'plume' | 'curl' | 'stub' | 'puff'
  hasShortLegs?: boolean
  /** True for an animal that is a few months old. It is drawn small, with a large head and large eyes. */
  isYoung?: boolean
}

export type Mood = 'open' | 'left' | 'right' | 'up' | 'happy' | 'asleep' | 'wink' | 'wide'

export type Pose = 'sit' | 'loaf' | 'curled' | 'stand' | 'run' | 'bow' | 'back' | 'peek' | 'bust' | 'belly'

export const ink = '#4b3640'

const pink = '#f2a7a0'

/** Returns a closed symmetrical outline. `curves` is its right half, from the top middle to the bottom middle. */
export function outline(top: number, curves: number[][]): string {
  let from = [0, top]
  const back: string[] = []
  const right = curves.map(([ax = 0, ay = 0, bx = 0, by = 0, x = 0, y = 0]) => {
    back.unshift(`C${-bx} ${by} ${-ax} ${ay} ${-(from[0] ?? 0)} ${from[1]}`)
    from = [x, y]
    return `C${ax} ${ay} ${bx} ${by} ${x} ${y}`
  })
  return `M0 ${top}${right.join('')}${back.join('')}Z`
}

const heads = {
  cat: outline(-82, [
    [50, -82, 86, -62, 98, -24],
    [108, 12, 98, 46, 70, 64],
    [50, 78, 26, 84, 0, 84],
  ]),
  dog: outline(-84, [
    [46, -84, 80, -64, 88, -24],
    [94, 10, 88, 46, 64, 68],
    [46, 84, 22, 90, 0, 90],
  ]),
  rabbit: outline(-78, [
    [40, -78, 72, -54, 80, -14],
    [88, 22, 78, 54, 50, 70],
    [32, 80, 16, 82, 0, 82],
  ]),
}

/** Draws long or curly fur as a line of dots along the edge of a shape. */
export function edge(d: string, { fur, base }: Look, colour = base, size = 1): string {
  if (!fur) return ''
  const [width, step] = fur === 'curly' ? [38, 27] : [20, 17]
  return stroke(d, colour, width * size, `stroke-dasharray="0 ${step * size}"`)
}

function ears(look: Look): string {
  const { base, dark, pattern, kind } = look
  const isDark = ['points', 'mask', 'tan', 'patch'].includes(pattern)
  const colour = pattern === 'calico' ? dark : isDark ? dark : pattern === 'blaze' && kind === 'dog' ? darker(base, 0.12) : base
  const inner = mix(pink, colour, 0.25)
  const shapes: Record<Look['ears'], string> = {
    cat:
      path('M-97-14C-106-58-106-100-95-124C-90-133-80-131-72-125C-50-110-26-92-12-72Z', colour) +
      path('M-86-38C-93-68-93-92-86-108C-70-98-52-84-38-70Z', inner),
    folded:
      path('M-88-30C-98-62-88-90-70-92C-50-92-30-82-18-68Z', colour) +
      path('M-90-46C-92-30-72-34-58-46C-46-56-34-66-22-70C-44-90-84-92-90-46Z', darker(colour, 0.13)),
    prick:
      path('M-84-22C-98-70-98-116-86-130C-78-138-66-130-58-120C-42-104-26-88-14-70Z', colour) +
      path('M-76-42C-86-76-86-102-78-112C-64-100-48-84-36-70Z', inner),
    bat:
      path('M-82-20C-106-64-110-120-90-134C-66-144-34-104-20-70Z', colour) +
      path('M-76-40C-92-70-94-108-84-116C-68-116-46-90-36-70Z', inner),
    flop: path('M-46-80C-92-92-124-46-126 6C-127 50-104 66-88 50C-72 32-84-14-62-42Z', pattern === 'tan' ? dark : darker(colour, 0.1)),
    tipped:
      path('M-84-20C-100-60-104-96-90-112C-76-120-34-92-16-70Z', colour) +
      path('M-90-112C-104-104-122-70-112-58C-98-50-76-66-62-88C-72-104-82-116-90-112Z', darker(colour, 0.16)),
    long:
      path('M-62-44C-88-110-84-196-62-206C-38-212-18-150-10-66Z', colour) +
      path('M-54-70C-70-124-68-176-58-184C-44-184-32-134-26-78Z', inner),
    lop: path('M-40-70C-84-92-116-50-116 14C-116 76-90 96-74 78C-60 58-76 0-56-34Z', darker(colour, 0.07)),
  }
  if (pattern === 'calico') return shapes[look.ears] + `<g transform="scale(-1 1)">${shapes[look.ears].replaceAll(colour, base)}</g>`
  return both(shapes[look.ears])
}

/** The markings of the face. They are clipped to the head's outline. */
function markings({ pattern, base, light, dark, kind }: Look): string {
  const muzzle = ellipse(0, kind === 'cat' ? 46 : 50, kind === 'cat' ? 40 : 48, 34, light)
  switch (pattern) {
    case 'tabby':
      return (
        muzzle +
        stroke('M0-96V-54M-24-92L-19-58M24-92L19-58M-112 4L-78 10M-108 28L-76 27M112 4L78 10M108 28L76 27', dark, 11) +
        both(ellipse(-40, -20, 20, 9, light, 'opacity=".5"'))
      )
    case 'bicolour':
      return path(
        outline(-46, [
          [10, -14, 30, 6, 62, 14],
          [92, 24, 110, 50, 100, 100],
          [50, 104, 20, 104, 0, 104],
        ]),
        light,
      )
    case 'calico':
      return (
        path('M-120-100H4C-2-56-12-30-44-14C-70-2-100-4-120 0Z', dark) +
        path('M120-100H14C16-58 34-22 62-14C86-8 100-14 120-10Z', base) +
        muzzle
      )
    case 'points':
      return glow(0, 30, 92, dark, 0.95) + glow(0, 34, 60, dark, 0.7)
    case 'cheeks':
      return both(ellipse(-52, 56, 48, 44, light)) + ellipse(0, 50, 40, 44, light) + both(ellipse(-32, -36, 11, 8, light))
    case 'mask':
      return both(ellipse(-40, 6, 40, 40, light)) + ellipse(0, 62, 82, 56, light) + both(ellipse(-30, -44, 9, 12, light))
    case 'blaze':
      return path(
        outline(-90, [
          [14, -60, 8, -20, 24, 6],
          [40, 24, 60, 40, 52, 96],
          [30, 100, 10, 100, 0, 100],
        ]),
        light,
      )
    case 'patch':
      return path('M-120-110H-8C4-60-2 6-46 20C-80 26-104 10-120 4Z', dark) + muzzle
    case 'tan':
      return both(ellipse(-33, -34, 12, 9, light)) + both(ellipse(-40, 50, 36, 26, light)) + ellipse(0, 46, 42, 34, light)
    default:
      return faint(muzzle, 0.75)
  }
}

function eye(x: number, y: number, mood: Mood, look: Look): string {
  if (mood === 'happy') return stroke(`M${x - 15} ${y + 5}Q${x} ${y - 17} ${x + 15} ${y + 5}`, ink, 6.5)
  if (mood === 'asleep') return stroke(`M${x - 15} ${y}Q${x} ${y + 14} ${x + 15} ${y}`, ink, 6)
  const shift = mood === 'left' ? -5 : mood === 'right' ? 5 : 0
  const rise = mood === 'up' ? -5 : 0
  const size = (mood === 'wide' ? 1.18 : 1) * (look.isYoung ? 1.14 : 1)
  if (look.kind === 'cat') {
    const iris = look.eyes ?? '#b9c46a'
    return (
      ellipse(x, y, 19 * size, 20 * size, ink) +
      ellipse(x, y + 1, 16 * size, 17 * size, iris) +
      ellipse(x, y + 7, 12 * size, 9 * size, lighter(iris, 0.45), 'opacity=".7"') +
      ellipse(x + shift, y + rise, 10.5 * size, 14 * size, '#2d2230') +
      circle(x + shift - 5, y + rise - 7, 5 * size, '#fff') +
      circle(x + shift + 4, y + rise + 6, 2.4, '#fff', 'opacity=".85"')
    )
  }
  return (
    ellipse(x, y, 14.5 * size, 16 * size, look.eyes ?? '#3a2629') +
    (look.eyes ? ellipse(x + shift, y + rise, 8, 10, '#2d2230') : ellipse(x, y + 7, 8, 5, '#7a4f45', 'opacity=".7"')) +
    circle(x + shift - 4, y + rise - 6, 5 * size, '#fff') +
    circle(x + shift + 5, y + rise + 5, 2.2, '#fff', 'opacity=".8"')
  )
}

function face(look: Look, mood: Mood): string {
  const { kind, pattern, dark } = look
  const [spread, height] = kind === 'cat' ? [41, 4] : kind === 'dog' ? [37, -7] : [45, -2]
  const eyes = eye(-spread, height, mood, look) + eye(spread, height, mood === 'wink' ? 'happy' : mood, look)
  const blush = both(ellipse(kind === 'dog' ? -60 : -66, 32, 15, 9, '#f4877f', 'opacity=".38"'))
  const isOpen = mood === 'happy' || mood === 'wink'
  const mouthInk = pattern === 'points' ? '#33252b' : ink

  if (kind === 'dog') {
    const tongue = isOpen ? path('M-13 49Q0 57 13 49V66A13 13 0 0 1-13 66Z', '#ef8c8c') + stroke('M0 56V66', '#d86f74', 3) : ''
    return (
      eyes +
      blush +
      tongue +
      ellipse(0, 24, 18, 13, '#3b2b30') +
      ellipse(-5, 19, 6, 3.5, '#fff', 'opacity=".55"') +
      stroke('M0 36V44M-22 43Q-11 56 0 45Q11 56 22 43', mouthInk, 4.5)
    )
  }
  if (kind === 'rabbit') {
    return (
      eyes +
      blush +
      path('M-9 20Q0 15 9 20Q5 31 0 31Q-5 31-9 20Z', '#e58d8d') +
      stroke('M0 30V38M-14 42Q-6 48 0 39Q6 48 14 42', mouthInk, 4) +
      (isOpen ? box(-6, 43, 12, 11, '#fff', 3) : '')
    )
  }
  const mouth = isOpen ? path('M-8 42Q0 46 8 42Q8 58 0 58Q-8 58-8 42Z', '#e7797c') : ''
  return (
    eyes +
    blush +
    mouth +
    path('M-10 24Q0 19 10 24Q6 34 0 35Q-6 34-10 24Z', pattern === 'points' || dark === '#33303a' ? '#6d4a4e' : '#e88f88') +
    stroke('M0 34Q0 44-14 44M0 34Q0 44 14 44', mouthInk, 4.2) +
    faint(both(stroke('M-70 36L-116 28M-70 44L-114 50', mouthInk, 2.6)), 0.4)
  )
}

export function head(look: Look, mood: Mood = 'open'): string {
  const shape = heads[look.kind]
  const { base, light, pattern, fur } = look
  const ground = pattern === 'calico' || pattern === 'patch' ? light : pattern === 'mask' || pattern === 'tan' ? look.dark : base
  const isHanging = look.ears === 'flop' || look.ears === 'lop'
  const topKnot = fur === 'curly' ? both(circle(-34, -80, 34, ground)) + circle(0, -96, 36, ground) : ''
  const drawing =
    (isHanging ? '' : ears(look)) +
    edge(shape, look, ground) +
    topKnot +
    path(shape, ground) +
    within(shape, markings(look) + glow(62, 86, 120, '#7a3d52', 0.2) + glow(-34, -64, 84, '#ffffff', 0.3)) +
    (isHanging ? ears(look) : '') +
    face(look, mood)
  return look.isYoung ? at(0, -10, drawing, { size: 1.16 }) : drawing
}

export function headBehind(look: Look): string {
  const shape = heads[look.kind]
  const { pattern, light, dark, base } = look
  const ground = pattern === 'calico' || pattern === 'patch' ? light : pattern === 'mask' || pattern === 'tan' ? dark : base
  const marks =
    pattern === 'tabby'
      ? stroke('M0-90V-20M-26-84L-22-26M26-84L22-26', dark, 11)
      : pattern === 'calico' || pattern === 'patch'
        ? ellipse(-50, -50, 60, 50, dark) + ellipse(60, -40, 44, 52, base)
        : ''
  return (
    ears({ ...look }).replaceAll(mix(pink, ground, 0.25), darker(ground, 0.08)) +
    edge(shape, look, ground) +
    path(shape, ground) +
    within(shape, marks + glow(50, 80, 130, '#7a3d52', 0.2))
  )
}
