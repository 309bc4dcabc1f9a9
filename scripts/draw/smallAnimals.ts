import { at, both, box, circle, darker, ellipse, faint, glow, lighter, path, stroke, times, within } from './shapes.ts'

const ink = '#4b3640'

export interface SmallLook {
  kind: 'hamster' | 'cavy' | 'hedgehog' | 'bird' | 'duck' | 'turtle' | 'fish'
  base: string
  light: string
  dark: string
  /** True for a bird with a crest or a hamster with a stripe. */
  hasCrest?: boolean
}

export type SmallMood = 'open' | 'happy'

const dot = (x: number, y: number, size: number, mood: SmallMood) =>
  mood === 'happy'
    ? stroke(`M${x - size} ${y + 3}Q${x} ${y - size * 1.2} ${x + size} ${y + 3}`, ink, 5)
    : circle(x, y, size, '#35262c') + circle(x - size * 0.3, y - size * 0.4, size * 0.36, '#fff')
const shadow = (width: number) => ellipse(0, 0, width, 11, '#3b2440', 'opacity=".16"')

function hamster({ base, light, dark, hasCrest }: SmallLook, mood: SmallMood): string {
  const body = 'M0-176C58-176 84-140 88-100C100-60 98 0 40 0H-40C-98 0-100-60-88-100C-84-140-58-176 0-176Z'
  return (
    shadow(84) +
    both(circle(-62, -158, 24, darker(base, 0.08)) + circle(-60, -154, 14, '#f2b3a8')) +
    path(body, base) +
    within(
      body,
      ellipse(0, -40, 62, 62, light) +
        both(ellipse(-46, -96, 44, 34, light)) +
        ellipse(0, -92, 26, 30, light) +
        (hasCrest ? stroke('M0-190V-140', dark, 18) : '') +
        glow(50, -4, 100, '#7a3d52', 0.2),
    ) +
    dot(-34, -122, 11, mood) +
    dot(34, -122, 11, mood) +
    both(ellipse(-60, -92, 15, 10, '#f4877f', 'opacity=".4"')) +
    path('M-7-106Q0-111 7-106Q4-98 0-98Q-4-98-7-106Z', '#e58d8d') +
    stroke('M0-98V-92M-9-88Q-4-84 0-91Q4-84 9-88', ink, 3.2) +
    path('M0-74C-18-60-14-36 0-32C14-36 18-60 0-74Z', '#8d6b52') +
    stroke('M0-68V-38M-6-62V-44M6-62V-44', '#f1dfc4', 2.4) +
    both(ellipse(-17, -52, 13, 10, '#f6c3b4')) +
    both(ellipse(-36, -4, 22, 10, '#f6c3b4'))
  )
}

function cavy({ base, light, dark }: SmallLook, mood: SmallMood): string {
  const body = 'M-136-50C-136-110-90-132-30-132C60-136 134-110 136-50C136-10 110 0 80 0H-90C-124 0-136-20-136-50Z'
  return (
    shadow(130) +
    path(body, light) +
    within(
      body,
      path('M-20-140C40-150 60-60 30 10H-30C-50-40-50-100-20-140Z', base) +
        path('M80-140H150V10H96C70-40 70-100 80-140Z', dark) +
        path('M-150-140H-80C-70-100-90-70-150-60Z', base) +
        glow(30, 20, 130, '#7a3d52', 0.22),
    ) +
    path('M-54-116C-40-140-14-128-22-104C-28-90-46-94-54-116Z', darker(dark, 0.05)) +
    dot(-84, -78, 11, mood) +
    ellipse(-62, -52, 14, 9, '#f4877f', 'opacity=".4"') +
    ellipse(-128, -56, 9, 7, '#d98080') +
    stroke('M-124-46Q-116-38-106-42', ink, 3.6) +
    times(4, (index) => ellipse([-96, -62, 60, 92][index] ?? 0, -4, 17, 9, '#f0b9a8'))
  )
}

function hedgehog({ base, light, dark }: SmallLook, mood: SmallMood): string {
  const spines = times(34, (index) => {
    const angle = Math.PI * (1.02 - (index / 33) * 1.12)
    const [x, y] = [24 + Math.cos(angle) * 92, -56 - Math.sin(angle) * 78]
    return at(x, y, path('M-13 12L0-26L13 12Z', index % 2 ? dark : base), { turn: 90 - (angle * 180) / Math.PI })
  })
  const inner = times(26, (index) =>
    at(-20 + (index % 7) * 20, -110 + Math.floor(index / 7) * 24, stroke('M-5 8L0-6L5 8', lighter(base, 0.25), 4), {
      turn: (index % 7) * 9 - 20,
    }),
  )
  return (
    shadow(122) +
    spines +
    path('M-76-40C-70-130 20-150 70-124C128-96 128-20 110 0H-60Z', base) +
    inner +
    path('M-128-30C-112-74-82-92-52-76C-22-60-20-16-40 0H-96C-116-2-132-14-128-30Z', light) +
    path('M-50-84C-42-104-20-96-24-78C-30-64-46-68-50-84Z', '#eab8a2') +
    dot(-78, -54, 10, mood) +
    circle(-128, -30, 9, '#3b2b30') +
    stroke('M-116-20Q-104-12-94-20', ink, 3.6) +
    ellipse(-64, -30, 13, 8, '#f4877f', 'opacity=".4"') +
    ellipse(-70, -4, 17, 8, '#eab8a2') +
    ellipse(60, -4, 17, 8, '#eab8a2')
  )
}

function bird({ base, light, dark, hasCrest }: SmallLook, mood: SmallMood): string {
  const body = 'M-10-208C40-208 60-172 58-136C76-90 70-10 20-6C-40-2-68-50-66-100C-66-150-64-206-10-208Z'
  return (
    stroke('M10-20L36 76', darker(base, 0.12), 26) +
    stroke('M4-20L18 70', dark, 16) +
    path(body, base) +
    within(body, ellipse(-40, -60, 60, 74, light) + circle(-20, -160, 50, hasCrest ? light : lighter(base, 0.6))) +
    path('M16-130C60-130 84-60 48 10C10-10-14-80 16-130Z', darker(base, 0.14)) +
    stroke('M26-104Q48-84 46-50M24-80Q42-60 40-28', dark, 5) +
    (hasCrest
      ? path('M-16-200C-6-240 20-256 36-254C22-240 22-226 18-202Z', light) +
        path('M-4-204C10-236 34-238 46-232C32-224 30-212 24-196Z', darker(light, 0.06))
      : '') +
    dot(-22, -168, 9, mood) +
    circle(2, -146, 14, hasCrest ? '#f08a5a' : '#7fa8e0', 'opacity=".85"') +
    path('M-56-166C-78-162-80-138-66-126C-58-136-50-144-46-150Z', '#f0b44d') +
    both('') +
    stroke('M-14-8V6M6-8V6', '#d98c6a', 8)
  )
}

function duck({ base, light }: SmallLook, mood: SmallMood): string {
  return (
    shadow(84) +
    path('M-60-60C-80 0-20 0 20 0C80 0 100-50 108-84C80-74 60-86 30-92C0-96-50-90-60-60Z', base) +
    circle(-30, -120, 50, base) +
    path('M0-66C40-76 66-60 70-40C50-20 10-20 0-66Z', darker(base, 0.1)) +
    ellipse(-36, -138, 26, 14, light, 'opacity=".6"') +
    dot(-42, -126, 9, mood) +
    path('M-74-120C-100-122-112-108-108-104C-96-94-78-98-70-104Z', '#f08c3e') +
    ellipse(-24, -104, 12, 8, '#f4877f', 'opacity=".45"') +
    stroke('M0-4V8M30-4V8', '#f08c3e', 9)
  )
}

function turtle({ base, light, dark }: SmallLook, mood: SmallMood): string {
  const shell = 'M-76-34C-70-110-20-132 26-130C82-126 116-84 120-34Z'
  return (
    shadow(124) +
    ellipse(-50, -14, 28, 18, base) +
    ellipse(84, -14, 28, 18, base) +
    path('M112-30L146-16L116-12Z', base) +
    path('M-60-30C-80-40-92-100-120-100C-152-98-154-54-130-46C-110-40-90-20-60-14Z', base) +
    path(shell, dark) +
    within(
      shell,
      times(9, (index) =>
        path(
          'M0-18L17-9V10L0 19L-17 10V-9Z',
          lighter(dark, 0.3),
          `transform="translate(${-60 + (index % 5) * 42 + (index > 4 ? 21 : 0)} ${index > 4 ? -96 : -56})"`,
        ),
      ),
    ) +
    box(-84, -40, 212, 14, light, 7) +
    dot(-126, -78, 8, mood) +
    stroke('M-142-62Q-132-54-120-60', ink, 3.6) +
    ellipse(-112, -64, 9, 6, '#f4877f', 'opacity=".45"')
  )
}

function fish({ base, light, dark }: SmallLook, mood: SmallMood): string {
  const body = 'M-80-50C-60-96 20-104 60-54C20-4-60-10-80-50Z'
  return (
    path('M50-54C80-110 130-120 140-100C126-80 120-66 116-54C122-36 130-20 138-6C120 8 80-10 50-54Z', lighter(base, 0.3)) +
    faint(stroke('M66-56L124-92M70-52L124-16M72-54H112', dark, 4), 0.5) +
    path('M-20-86C0-122 40-120 46-100L36-76Z', dark) +
    path(body, base) +
    within(
      body,
      ellipse(-30, -16, 70, 30, light) +
        times(8, (index) => stroke(`M${-10 + (index % 4) * 18} ${index > 3 ? -44 : -64}q10 8 0 16`, dark, 3, 'opacity=".5"')),
    ) +
    path('M-16-40C0-30 6-14-4-4C-20-8-28-24-16-40Z', dark) +
    circle(-50, -58, 12, '#fff') +
    dot(-52, -58, 8, mood) +
    ellipse(-44, -38, 9, 6, '#f4877f', 'opacity=".45"')
  )
}

const drawings = { hamster, cavy, hedgehog, bird, duck, turtle, fish }

/** Draws an animal that stands on (0, 0). A bird sits on a perch at this point, and a fish swims above this point. */
export function smallAnimal(look: SmallLook, mood: SmallMood = 'open'): string {
  return drawings[look.kind](look, mood)
}
