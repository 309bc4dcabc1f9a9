/*
 * Builds sky and plant pieces as strings of SVG markup, joined so that later parts paint over
 * earlier ones. Standing plants are drawn around a local origin at their foot, with height as
 * negative y, and are then placed and scaled through at. Pieces that vary take the caller's random
 * source and draw from it in order, so changing how many draws one makes shifts the values left
 * for whatever comes next.
 */
import {
  at,
  between,
  blob,
  box,
  circle,
  darker,
  ellipse,
  fading,
  faint,
  glow,
  lighter,
  path,
  type Random,
  stroke,
  times,
  within,
} from './shapes.ts'

export const sun = (x: number, y: number, r: number) => glow(x, y, r * 3, '#fff3c4', 0.8) + circle(x, y, r, '#ffe08a')

/**
 * Both spots stay inside the disc because their offsets and radii are fractions of r. With r 38,
 * the larger one has radius 7.6 and sits 11.4 left of centre and 7.6 below it.
 */
export const moon = (x: number, y: number, r: number) =>
  glow(x, y, r * 3.4, '#fff6d5', 0.5) +
  circle(x, y, r, '#fff2c9') +
  faint(circle(x - r * 0.3, y + r * 0.2, r * 0.2, '#e3cf9a') + circle(x + r * 0.35, y - r * 0.25, r * 0.14, '#e3cf9a'), 0.7)

export const stars = (w: number, h: number, random: Random, count = 26) =>
  times(count, () =>
    circle(random() * w, random() * h, between(random, 1.6, 4), '#fff8dc', `opacity="${(0.4 + random() * 0.6).toFixed(2)}"`),
  )

/**
 * The puffs are joined before being faded as one; fading each separately would show where they
 * overlap.
 */
export const cloud = (x: number, y: number, size: number, colour = '#ffffff', opacity = 0.85) =>
  at(
    x,
    y,
    faint(ellipse(0, 0, 96, 26, colour) + circle(-36, -14, 30, colour) + circle(8, -26, 40, colour) + circle(50, -10, 26, colour), opacity),
    { size },
  )

/**
 * Starts at y on the left and runs 10 units past both sides and the bottom, so no edge shows in
 * the frame. Random values move only the curve's control points: with y 500 and rise 60, the
 * middle always passes through 476.
 */
export const hill = (w: number, h: number, y: number, colour: string, random: Random, rise = 60) =>
  path(
    `M-10 ${y}C${w * 0.2} ${y - rise * (0.5 + random())} ${w * 0.36} ${y - rise * random()} ${w * 0.55} ${y - rise * 0.4}S${w * 0.9} ${y - rise * (0.4 + random())} ${w + 10} ${y - rise * 0.2}V${h + 10}H-10Z`,
    colour,
  )

export function tree(x: number, y: number, size: number, colour: string, random: Random): string {
  // Kept in a constant because the outline is needed twice, as the fill and as the bounds for
  // shade and highlights; a second blob call would draw new random values and no longer match.
  const crown = blob(0, -230, 110, 118, random, 0.12, 9)
  return at(
    x,
    y,
    ellipse(4, 0, 70, 12, '#3b2440', 'opacity=".13"') +
      path('M-13 0L-9-170H9L15 0Z', '#96705a') +
      stroke('M0-120L34-170', '#96705a', 9) +
      path(crown, colour) +
      within(
        crown,
        faint(path(blob(50, -180, 110, 90, random, 0.12, 8), darker(colour, 0.5)), 0.2) +
          times(7, () =>
            circle(between(random, -80, 60), between(random, -320, -200), between(random, 8, 18), lighter(colour, 0.25), 'opacity=".55"'),
          ),
      ),
    { size },
  )
}

/**
 * Three tiers run from top to bottom, each painted over the skirt of the one above. The snow caps
 * follow the slopes: the top tier's edge is about 30 wide at y -194, just where its cap ends, so
 * tier and cap numbers must change together.
 */
export const pine = (x: number, y: number, size: number, colour: string, hasSnow = false) =>
  at(
    x,
    y,
    box(-11, -40, 22, 42, '#8d6a55') +
      times(
        3,
        (index) =>
          path(
            `M0 ${-250 + index * 56}L${64 + index * 18} ${-130 + index * 50}Q0 ${-112 + index * 50} ${-64 - index * 18} ${-130 + index * 50}Z`,
            index % 2 ? darker(colour, 0.08) : colour,
          ) +
          (hasSnow
            ? path(
                `M0 ${-250 + index * 56}L${30 + index * 8} ${-194 + index * 54}Q${10} ${-206 + index * 54} 0 ${-190 + index * 54}Q-10 ${-206 + index * 54} ${-30 - index * 8} ${-194 + index * 54}Z`,
                '#fff',
              )
            : ''),
      ),
    { size },
  )

export const bush = (x: number, y: number, size: number, colour: string) =>
  at(
    x,
    y,
    circle(-50, -30, 44, darker(colour, 0.07)) +
      circle(44, -34, 48, darker(colour, 0.05)) +
      circle(0, -54, 56, colour) +
      box(-96, -40, 190, 42, colour, 20) +
      faint(circle(-14, -74, 12, '#fff') + circle(30, -50, 8, '#fff'), 0.18),
    { size },
  )

/**
 * Five petals turn in steps of 72 degrees to complete the circle, and the yellow centre goes last
 * to cover their roots and the stem's end.
 */
export const flower = (x: number, y: number, size: number, colour: string, leaf: string) =>
  at(
    x,
    y,
    stroke('M0 0Q6-30 0-60', leaf, 5) +
      path('M2-20Q24-40 34-30Q24-12 2-14Z', leaf) +
      times(5, (index) => at(0, -66, ellipse(0, -14, 9, 13, colour), { turn: index * 72 })) +
      circle(0, -66, 8, '#ffd667'),
    { size },
  )

export const tulip = (x: number, y: number, size: number, colour: string, leaf: string) =>
  at(
    x,
    y,
    stroke('M0 0V-70', leaf, 6) +
      path('M0-6C-30-20-30-60-26-70C-10-56-2-36 0-6Z', leaf) +
      path('M-20-76C-24-108-20-116-16-118L-7-106L0-120L7-106L16-118C20-116 24-108 20-76Q0-60-20-76Z', colour),
    { size },
  )

/**
 * Here h is the lower limit of the band, not its height.
 */
export function grass(w: number, y: number, h: number, colour: string, random: Random, count = 40): string {
  return faint(
    times(count, () => {
      const [x, top] = [random() * w, y + random() * (h - y)]
      // The point called top is the foot of the tuft; its blades rise 15 and 19 units above it.
      return stroke(`M${x - 7} ${top - 15}L${x} ${top}L${x + 4} ${top - 19}`, colour, 4)
    }),
    0.5,
  )
}

export const sky = (w: number, h: number, colours: string[]) => fading(colours, (fill) => box(0, 0, w, h, fill))
