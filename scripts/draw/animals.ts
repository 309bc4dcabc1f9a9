import { edge, head, headBehind, ink, type Look, type Mood, outline, type Pose } from './heads.ts'
import { at, both, circle, darker, ellipse, faint, glow, lighter, mix, path, stroke, within } from './shapes.ts'

/**
 * An animal's movement in one frame of a clip. `tail` and `head` are angles in degrees. `stride` is how far two of the feet are moved forward
 * or back. The other two feet are moved the opposite way.
 */
export interface Motion {
  tail?: number
  head?: number
  stride?: number
}

/** Draws a body with its fur. `stripes`, `belly` and `patches` are the paths of its markings. */
function coat(look: Look, shape: string, { stripes, belly, patches }: { stripes: string; belly: string; patches: string }): string {
  const { pattern, base, dark, light } = look
  const ground = pattern === 'calico' || pattern === 'patch' ? light : pattern === 'mask' || pattern === 'tan' ? dark : base
  const marks =
    pattern === 'tabby'
      ? stroke(stripes, dark, 12)
      : pattern === 'calico'
        ? path(patches, base)
        : pattern === 'patch'
          ? path(patches, dark)
          : ''
  const hasBelly = !['plain', 'points'].includes(pattern)
  return (
    edge(shape, look, ground) +
    path(shape, ground) +
    within(shape, marks + (hasBelly ? path(belly, light) : '') + glow(70, 10, 130, '#7a3d52', 0.22))
  )
}

function pawColour({ pattern, base, dark, light }: Look): string {
  return pattern === 'points' ? dark : pattern === 'plain' ? lighter(base, 0.35) : light
}

function limbColour({ pattern, base, dark, light }: Look): string {
  return pattern === 'calico' || pattern === 'patch' ? light : pattern === 'mask' || pattern === 'tan' ? dark : base
}

function tail(look: Look, d: string, swing = 0): string {
  const { pattern, dark, light, fur } = look
  const colour = pattern === 'points' || pattern === 'patch' || pattern === 'calico' ? dark : limbColour(look)
  const width = { long: look.kind === 'cat' ? 26 : 18, plume: 40, curl: 34, stub: 30, puff: 44 }[look.tail] * (fur ? 1.25 : 1)
  const rings = pattern === 'tabby' ? path(d, 'none', `stroke="${dark}" stroke-width="${width}" stroke-dasharray="9 24"`) : ''
  const drawing = stroke(d, colour, width) + rings + (look.tail === 'plume' || look.tail === 'curl' ? faint(stroke(d, light, width * 0.4), 0.35) : '')
  const [, x, y] = /^M(-?[\d.]+) ?(-?[\d.]+)/.exec(d) ?? []
  return swing ? `<g transform="rotate(${swing.toFixed(1)} ${x} ${y})">${drawing}</g>` : drawing
}

function collar(look: Look, x: number, y: number, width = 52): string {
  const { neck } = look
  if (!neck) return ''
  const band = stroke(`M${x - width} ${y - 8}Q${x} ${y + 22} ${x + width} ${y - 8}`, neck.colour, neck.kind === 'scarf' ? 24 : 11)
  switch (neck.kind) {
    case 'bell':
      return band + circle(x, y + 18, 12, '#f7c948') + stroke(`M${x - 6} ${y + 20}H${x + 6}`, '#b98222', 3)
    case 'tag':
      return band + circle(x, y + 20, 11, '#f4e3b5') + circle(x, y + 20, 4, neck.colour)
    case 'bow':
      return (
        band +
        at(
          x,
          y + 14,
          both(path('M0 0C-12-20-32-20-34-12C-36 0-34 14-28 16C-18 18-8 8 0 0Z', neck.colour)) + circle(0, 0, 8, darker(neck.colour, 0.2)),
        )
      )
    case 'scarf':
      return (
        band +
        path(`M${x - 34} ${y + 4}L${x + 34} ${y + 4}L${x + 2} ${y + 52}Z`, neck.colour) +
        circle(x - 8, y + 18, 4, '#fff', 'opacity=".7"') +
        circle(x + 10, y + 20, 4, '#fff', 'opacity=".7"') +
        circle(x + 1, y + 34, 4, '#fff', 'opacity=".7"')
      )
  }
}

const paw = (x: number, y: number, colour: string, size = 1) =>
  at(x, y, ellipse(0, 0, 25, 16, colour) + faint(stroke('M-8-4V7M8-4V7', ink, 3), 0.35), { size })

const shadow = (x: number, width: number) => ellipse(x, 0, width, 13, '#3b2440', 'opacity=".16"')

function sit(look: Look, mood: Mood, motion: Motion): string {
  const body = outline(-168, [
    [34, -168, 62, -140, 78, -84],
    [88, -46, 92, 0, 62, 0],
    [40, 0, 20, 0, 0, 0],
  ])
  const limb = limbColour(look)
  const tails = {
    long: 'M58-20C120-6 148-48 126-88',
    plume: 'M58-30C124-20 140-70 118-104',
    curl: 'M54-70C116-120 142-56 98-54',
    stub: 'M70-40L84-48',
    puff: 'M74-26L78-28',
  }
  const leg = path('M-46-96C-48-60-46-30-45-8H-8C-6-40-6-70-8-96Z', limb)
  return (
    shadow(0, 104) +
    tail(look, tails[look.tail], motion.tail) +
    coat(look, body, {
      stripes: 'M-100-110L-64-102M-104-80L-68-74M-104-50L-72-46M100-110L64-102M104-80L68-74M104-50L72-46',
      belly: outline(-150, [
        [40, -140, 44, -90, 30, -40],
        [20, -30, 10, -30, 0, -30],
      ]),
      patches: 'M20-170C70-150 110-100 100-60C70-50 30-80 20-170ZM-110-60C-70-70-50-30-60 10H-110Z',
    }) +
    both(ellipse(-64, -24, 32, 28, darker(limb, 0.05)) + paw(-64, -8, pawColour(look), 0.95)) +
    both(leg) +
    both(paw(-27, -9, pawColour(look))) +
    faint(stroke('M0-70V-14', ink, 3), 0.22) +
    faint(ellipse(0, -132, 56, 18, '#4b2038'), 0.16) +
    collar(look, 0, -126) +
    at(0, -206, head(look, mood), { turn: motion.head })
  )
}

function back(look: Look, motion: Motion): string {
  const body = outline(-172, [
    [40, -172, 72, -140, 88, -84],
    [100, -40, 98, 0, 64, 0],
    [40, 0, 20, 0, 0, 0],
  ])
  const tails = {
    long: 'M20-14C90 14 130 0 150-30',
    plume: 'M20-20C90 0 120-10 140-44',
    curl: 'M0-90C60-130 70-60 24-66',
    stub: 'M0-24V-20',
    puff: 'M0-30V-28',
  }
  return (
    shadow(0, 104) +
    coat(look, body, {
      stripes: 'M0-160V-30M-100-110L-40-100M-104-76L-40-68M-104-40L-44-36M100-110L40-100M104-76L40-68M104-40L44-36',
      belly: '',
      patches: 'M20-170C70-150 110-100 100-60C60-40 0-80 20-170ZM-110-90C-40-80-30-20-60 10H-110Z',
    }) +
    tail(look, tails[look.tail], motion.tail) +
    (look.neck ? stroke('M-50-136Q0-118 50-136', look.neck.colour, 11) : '') +
    at(0, -206, headBehind(look), { turn: motion.head })
  )
}

function loaf(look: Look, mood: Mood, motion: Motion): string {
  const body = 'M-128-20C-138-84-84-122-6-122C84-122 142-78 138-22C136-2 120 0 96 0H-96C-118 0-126-4-128-20Z'
  const tails = {
    long: 'M118-20C160 4 110 12 40-4',
    plume: 'M120-30C170 0 110 6 60-8',
    curl: 'M92-104C140-146 160-84 118-86',
    stub: 'M134-44L142-50',
    puff: 'M132-46L134-48',
  }
  return (
    shadow(4, 150) +
    (look.tail === 'long' || look.tail === 'plume' ? '' : tail(look, tails[look.tail], motion.tail)) +
    coat(look, body, {
      stripes: 'M20-126V-84M56-122L58-80M92-108L90-72M122-84L110-56',
      belly: 'M-130-80C-60-90-10-60-16 4H-140Z',
      patches: 'M30-130C80-130 140-100 140-50C100-40 40-60 30-130Z',
    }) +
    (look.tail === 'long' || look.tail === 'plume' ? tail(look, tails[look.tail], motion.tail) : '') +
    paw(-92, -10, pawColour(look), 1.1) +
    paw(-36, -10, pawColour(look), 1.1) +
    faint(ellipse(-60, -52, 66, 18, '#4b2038'), 0.14) +
    collar(look, -60, -50, 54) +
    at(-60, -122, head(look, mood), { turn: motion.head })
  )
}

function curled(look: Look, motion: Motion): string {
  const body = 'M-136-50C-140-110-70-150 6-148C92-146 146-104 144-50C142-8 90 0 0 0C-88 0-134-8-136-50Z'
  return (
    shadow(0, 150) +
    coat(look, body, {
      stripes: 'M10-150L6-104M52-144L42-100M92-126L74-90M124-94L96-72M140-56L108-48',
      belly: 'M-20 6C0-40 50-50 70-20L60 10Z',
      patches: 'M30-150C100-150 150-110 146-60C100-50 40-80 30-150Z',
    }) +
    tail(look, look.tail === 'long' || look.tail === 'plume' || look.tail === 'curl' ? 'M128-44C130 0 50-6-20-16' : 'M126-40L132-44', motion.tail) +
    at(-58, -74, head(look, 'asleep'), { size: 0.94, turn: -10 }) +
    paw(4, -18, pawColour(look), 1.05)
  )
}

/** A standing or running animal, seen from the side, with its head turned to the viewer. */
function upright(look: Look, mood: Mood, motion: Motion): string {
  const { stride = 6 } = motion
  const leg = look.hasShortLegs ? 34 : 66
  const limb = limbColour(look)
  const top = -leg - 104
  const body = `M-104 ${top + 46}C-104 ${top} -60 ${top + 4} 0 ${top + 8}C70 ${top} 112 ${top + 12} 112 ${top + 56}C112 ${-leg + 10} 70 ${-leg + 16} 0 ${-leg + 8}C-70 ${-leg + 20} -104 ${-leg + 8} -104 ${top + 46}Z`
  const limbAt = (x: number, lean: number, colour: string) =>
    stroke(`M${x} ${-leg - 26}Q${x + lean * 0.3} ${-leg / 2} ${x + lean} -14`, colour, 32) + paw(x + lean - 4, -10, pawColour(look), 0.8)
  const tails = {
    long: `M100 ${top + 40}C150 ${top + 30} 160 ${top - 40} 136 ${top - 70}`,
    plume: `M100 ${top + 36}C160 ${top + 20} 170 ${top - 30} 140 ${top - 50}`,
    curl: `M96 ${top + 26}C150 ${top - 30} 60 ${top - 60} 74 ${top - 6}`,
    stub: `M108 ${top + 30}L118 ${top + 20}`,
    puff: `M112 ${top + 34}L114 ${top + 32}`,
  }
  return (
    shadow(0, 134) +
    tail(look, tails[look.tail], motion.tail) +
    limbAt(-50, stride, darker(limb, 0.14)) +
    limbAt(94, stride, darker(limb, 0.14)) +
    coat(look, body, {
      stripes: `M-10 ${top}V${top + 44}M26 ${top}V${top + 48}M62 ${top}V${top + 44}M94 ${top + 4}L90 ${top + 44}`,
      belly: `M-110 ${top + 40}C-60 ${top + 60} 0 ${-leg - 20} 60 ${-leg - 10}L40 0H-110Z`,
      patches: `M10 ${top - 6}H90C100 ${top + 60} 40 ${top + 70} 10 ${top - 6}Z`,
    }) +
    limbAt(-76, -stride, limb) +
    limbAt(76, -stride, limb) +
    faint(ellipse(-84, top + 46, 50, 20, '#4b2038'), 0.12) +
    collar(look, -84, top + 44, 46) +
    at(-88, top - 30, head(look, mood), { size: 0.92, turn: motion.head })
  )
}

function bow(look: Look, mood: Mood, motion: Motion): string {
  const limb = limbColour(look)
  const body = 'M-104-30C-100-70-40-70 20-110C70-146 116-130 118-90C118-50 70-30 10-16C-50 0-104 0-104-30Z'
  const tails = {
    long: 'M104-116C130-160 120-190 104-210',
    plume: 'M104-116C140-160 130-190 104-200',
    curl: 'M96-118C150-170 70-200 78-140',
    stub: 'M110-120L120-134',
    puff: 'M112-118L116-122',
  }
  return (
    shadow(0, 140) +
    tail(look, tails[look.tail], motion.tail) +
    stroke('M104-80V-16', darker(limb, 0.14), 34) +
    paw(102, -10, pawColour(look), 0.8) +
    coat(look, body, {
      stripes: 'M30-120L44-80M62-136L72-92M92-134L96-90',
      belly: 'M-100-20C0-30 60-50 90-60L60 10H-100Z',
      patches: 'M30-120C80-140 120-120 110-80C70-70 50-80 30-120Z',
    }) +
    stroke('M78-80V-16', limb, 34) +
    paw(74, -10, pawColour(look), 0.8) +
    stroke('M-70-30L-130-14M-50-22L-96-10', limb, 30) +
    paw(-142, -11, pawColour(look), 0.85) +
    paw(-104, -8, pawColour(look), 0.85) +
    collar(look, -72, -58, 46) +
    at(-76, -116, head(look, mood), { size: 0.94, turn: (motion.head ?? 0) - 6 })
  )
}

function belly(look: Look, mood: Mood, motion: Motion): string {
  const body = outline(-40, [
    [60, -40, 84, 10, 92, 80],
    [98, 150, 70, 196, 0, 196],
  ])
  const limb = limbColour(look)
  const soft = mix(look.light, '#ffffff', 0.2)
  return (
    ellipse(8, 70, 118, 166, '#3b2440', 'opacity=".12"') +
    tail(look, look.tail === 'puff' || look.tail === 'stub' ? 'M0 200V206' : 'M10 186C20 240 70 250 104 226', motion.tail) +
    both(stroke('M-60 160L-96 196', limb, 44) + paw(-100, 200, pawColour(look), 1.05)) +
    coat(look, body, {
      stripes: 'M-100 40L-62 44M-104 76L-66 78M-104 112L-64 110M100 40L62 44M104 76L66 78M104 112L64 110',
      belly: '',
      patches: 'M40-40C110 0 110 80 90 100C50 90 40 20 40-40Z',
    }) +
    ellipse(0, 104, 56, 74, soft, 'opacity=".9"') +
    both(stroke('M-58 10C-84 34-70 62-44 60', limb, 34) + paw(-40, 58, pawColour(look), 0.95)) +
    at(0, -62, head(look, mood), { turn: motion.head })
  )
}

const peek = (look: Look, mood: Mood, motion: Motion) =>
  at(0, -58, head(look, mood), { turn: motion.head }) + both(stroke('M-74 6V-12', limbColour(look), 40) + paw(-74, -12, pawColour(look), 1.1))

function bust(look: Look, mood: Mood): string {
  const shoulders = outline(-20, [
    [60, -10, 104, 40, 116, 120],
    [126, 200, 128, 300, 128, 420],
    [60, 420, 20, 420, 0, 420],
  ])
  return (
    coat(look, shoulders, {
      stripes: 'M-130 70L-86 74M-134 104L-88 106M130 70L86 74M134 104L88 106',
      belly: outline(0, [
        [54, 10, 60, 80, 44, 420],
        [20, 420, 10, 420, 0, 420],
      ]),
      patches: 'M30 0C110 10 130 100 130 420H60C70 120 40 60 30 0Z',
    }) +
    faint(ellipse(0, 30, 70, 22, '#4b2038'), 0.15) +
    collar(look, 0, 40, 66) +
    at(0, -52, head(look, mood))
  )
}

/** Draws an animal. The point (0, 0) is between its feet, or at its neck in the poses `peek`, `belly` and `bust`. */
export function animal(look: Look, pose: Pose, mood: Mood = 'open', motion: Motion = {}): string {
  const drawing = posed(look, pose, mood, motion)
  if (!look.isYoung) return drawing
  return ['bust', 'belly'].includes(pose) ? at(0, 14, drawing, { size: 0.86 }) : at(0, 0, drawing, { size: 0.74 })
}

function posed(look: Look, pose: Pose, mood: Mood, motion: Motion): string {
  switch (pose) {
    case 'sit':
      return sit(look, mood, motion)
    case 'back':
      return back(look, motion)
    case 'loaf':
      return loaf(look, mood, motion)
    case 'curled':
      return curled(look, motion)
    case 'stand':
      return upright(look, mood, motion)
    case 'run':
      return at(0, -14, upright(look, mood, { stride: 34, ...motion }))
    case 'bow':
      return bow(look, mood, motion)
    case 'peek':
      return peek(look, mood, motion)
    case 'belly':
      return belly(look, mood, motion)
    case 'bust':
      return bust(look, mood)
  }
}
