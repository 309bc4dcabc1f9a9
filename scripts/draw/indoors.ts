/*
 * Builds indoor pictures as strings of SVG markup, one function per setting. A scene receives the
 * canvas width and height, a colour tone, a random source and a cast callback, joins the markup of
 * props and primitive shapes with +, and places the figure that cast returns somewhere in that
 * chain. SVG paints in document order, so the position in the chain is the depth: what comes after
 * the figure covers it. Positions are mostly fractions of w and h, while many prop sizes are fixed
 * units. Calls to random happen in evaluation order, so adding, removing or moving one shifts the
 * values that later props and poses receive.
 */
import { at, between, both, box, circle, darker, ellipse, fading, faint, glow, lighter, mix, path, pickFrom, stroke, times } from './shapes.ts'
import type { Scene } from './stage.ts'
import { ball, balloon, bowl, bubbles, bunting, cake, cloud, cushion, foam, frame, gift, lamp, lantern, moon, mouse, mug, pane, pine, plant, room, rug, shelf, skyline, stars, sun, yarn } from './things.ts'

/**
 * The couch is stacked from back to front: backrest, back cushions, loose cushions, seat, then
 * arms, and the figure last so nothing on the couch hides it. With h = 1000 the seat anchor is
 * 780, the backrest spans 560 to 840, the seat cushion starts at 772 and the figure is placed at
 * 792, a little below the cushion's top edge so that it seems to sink in.
 */
const sofa: Scene = ({ w, h, tone, random, cast }) => {
  // Anchor for the whole couch. The vertical offsets of its parts are fixed units from here, so
  // moving this value moves couch and figure together.
  const seat = h * 0.78
  const cloth = tone.cloth
  return (
    room(w, h, tone, 0.8) + frame(w * 0.24, h * 0.2, 130, 160, tone, random) + frame(w * 0.46, h * 0.17, 110, 110, tone, random) + lamp(w * 0.9, h * 0.84, 1.25, tone) +
    box(w * 0.04, seat - 220, w * 0.82, 280, darker(cloth, 0.08), 50) + box(w * 0.08, seat - 200, w * 0.37, 200, cloth, 34) + box(w * 0.455, seat - 200, w * 0.37, 200, cloth, 34) +
    cushion(w * 0.17, seat - 60, tone.accent, -12) + cushion(w * 0.76, seat - 56, lighter(tone.leaf, 0.35), 10) +
    box(w * 0.02, seat - 8, w * 0.86, 90, lighter(cloth, 0.12), 26) + box(w * 0.02, seat + 40, w * 0.86, 50, darker(cloth, 0.1), 20) +
    box(-w * 0.01, seat - 110, 78, 200, darker(cloth, 0.02), 34) + box(w * 0.82, seat - 110, 78, 200, darker(cloth, 0.02), 34) +
    cast(w * 0.46, seat + 12, 1.25, pickFrom(random, ['loaf', 'curled', 'sit']))
  )
}

/**
 * Draws on the view, the plant and the pose all come from the same random source. The view is
 * built before the return expression, so changing the number of rain streaks also changes the
 * plant and pose that follow.
 */
const rain: Scene = ({ w, h, tone, random, cast }) => {
  // The window rectangle. Its x and y go only to pane, while width and height also size the view,
  // which is laid out from its own 0,0 corner.
  const [x, y, width, height] = [w * 0.16, h * 0.1, w * 0.68, h * 0.58]
  // Sky first, then skyline and glow, then 46 streaks over them so the rain falls in front of the
  // buildings. A streak takes its start point from two draws, then runs 5 units left and 14 to 30
  // down, which gives them a common slant with slightly different angles.
  const view =
    fading(['#8fa6bd', '#c3d0da'], (fill) => box(0, 0, width, height, fill)) + skyline(width, height, '#7d93ab', '#ffe3a0', random, height * 0.6) + glow(width * 0.3, height * 0.8, 130, '#ffdf9a', 0.5) +
    times(46, () => { const [px, py] = [random() * width, random() * height]; return stroke(`M${px} ${py}l-5 ${between(random, 14, 30)}`, '#fff', 3, 'opacity=".6"') })
  // Plant, mug and figure share the baseline 0.7h, the top of the sill. With h = 1000 the window
  // ends at 680, the sill covers 700 to 734 and its faint shadow 734 to 748. The altered wall
  // colour lives in a copy of tone, so the plant still gets the original. Listing 'back' twice
  // gives it two of the three slots in the pose choice.
  return room(w, h, { ...tone, wall: mix(tone.wall, '#b7c2d0', 0.35) }, 0.84) + pane(x, y, width, height, view, tone.cloth) + box(w * 0.06, h * 0.7, w * 0.88, 34, lighter(tone.floor, 0.5), 8) + box(w * 0.09, h * 0.7 + 34, w * 0.82, 14, '#4b2038', 4, 'opacity=".1"') + plant(w * 0.86, h * 0.7, 0.72, tone, random) + mug(w * 0.17, h * 0.7, tone.accent) + cast(w * 0.5, h * 0.7, 1.22, pickFrom(random, ['back', 'loaf', 'back']))
}

/**
 * The pale light patch starts just under the window, at 0.45h, and widens towards the floor: with
 * w = 1000 it goes from 460 units wide to 900. It is painted before plants, rug and figure, so it
 * lies on the room and not over them, while the twelve dust specks come last and float in front.
 */
const sunbeam: Scene = ({ w, h, tone, random, cast }) => {
  // The sky is 0.5w by 0.4h, larger than the 0.46w by 0.34h pane, so no gap shows at its edges.
  // The two hills are circles centred below the pane's lower edge, and only their tops reach into
  // it. With h = 650 the first centre is at 273 and its top at 193, inside a pane 221 high. Their
  // radii are fixed, so a taller canvas shows less of them.
  const view = fading(['#aeddf2', '#eaf6ee'], (fill) => box(0, 0, w * 0.5, h * 0.4, fill)) + cloud(w * 0.14, h * 0.1, 0.9) + cloud(w * 0.4, h * 0.2, 0.6) + circle(w * 0.1, h * 0.42, 80, tone.leaf) + circle(w * 0.3, h * 0.46, 100, darker(tone.leaf, 0.08))
  return (
    room(w, h, tone, 0.66) + pane(w * 0.28, h * 0.09, w * 0.46, h * 0.34, view, lighter(tone.cloth, 0.3)) +
    faint(path(`M${w * 0.28} ${h * 0.45}H${w * 0.74}L${w * 0.98} ${h}H${w * 0.08}Z`, '#fff3c0'), 0.38) + plant(w * 0.12, h * 0.74, 1.15, tone, random) + plant(w * 0.9, h * 0.7, 0.85, tone, random) +
    rug(w * 0.52, h * 0.85, w * 0.38, h * 0.09, tone.accent) + cast(w * 0.52, h * 0.87, 1.3, pickFrom(random, ['curled', 'loaf', 'sit'])) + times(12, () => circle(w * between(random, 0.2, 0.9), h * between(random, 0.4, 0.8), 3, '#fff', 'opacity=".7"'))
  )
}

/**
 * The figure sits between layers: one row of foam behind it, one in front, then the tub, which
 * hides everything below the rim. Moving cast after the tub path would put the whole body in front
 * of the bath. The nine water jets are 9.5 apart, so they run from -38 to +38 around the shower
 * head, and their lengths repeat as 30, 56 and 82.
 */
const bath: Scene = ({ w, h, tone, random, cast }) => {
  // The wall is a flat box with its own tile grid, in place of room. One stroke per index draws a
  // horizontal and a vertical line, 90 apart, so twelve of them cover up to 990 units in both
  // directions.
  const wall = mix(tone.wall, '#cfe9ee', 0.6)
  // Height of the tub's edge. Foam, figure, lip and duck are offset from it by small fixed
  // amounts; the lip goes from 14 above to 20 below and so covers the seam where the tub path
  // begins.
  const rim = h * 0.7
  return (
    box(0, 0, w, h, wall) + faint(times(12, (index) => stroke(`M0 ${index * 90}H${w}M${index * 90} 0V${h}`, '#fff', 5)), 0.65) + box(0, h * 0.9, w, h * 0.1, mix(tone.floor, '#ffffff', 0.3)) +
    stroke(`M${w * 0.84} ${h * 0.62}V${h * 0.16}Q${w * 0.84} ${h * 0.1} ${w * 0.72} ${h * 0.1}`, '#b9c4cc', 14) + path(`M${w * 0.72 - 46} ${h * 0.1 + 30}Q${w * 0.72} ${h * 0.1 - 34} ${w * 0.72 + 46} ${h * 0.1 + 30}Z`, '#a9b5be') + times(9, (index) => stroke(`M${w * 0.72 - 38 + index * 9.5} ${h * 0.1 + 42}v${30 + (index % 3) * 26}`, '#fff', 4, 'opacity=".8"')) +
    box(w * 0.06, h * 0.3, w * 0.26, 14, lighter(tone.floor, 0.3), 5) + box(w * 0.09, h * 0.3 - 74, 34, 74, tone.accent, 9) + box(w * 0.16, h * 0.3 - 56, 40, 56, tone.cloth, 9) + bubbles(w * 0.08, h * 0.06, w * 0.8, h * 0.5, random, 16) +
    foam(w * 0.08, rim - 8, w * 0.84, random, 1.1) + cast(w * 0.47, rim - 16, 1.42, 'peek') + foam(w * 0.08, rim + 6, w * 0.84, random, 0.75) +
    path(`M${w * 0.04} ${rim}H${w * 0.96}C${w * 0.96} ${h * 0.92} ${w * 0.84} ${h * 0.94} ${w * 0.74} ${h * 0.94}H${w * 0.26}C${w * 0.16} ${h * 0.94} ${w * 0.04} ${h * 0.92} ${w * 0.04} ${rim}Z`, '#fffdf8') + path(`M${w * 0.08} ${h * 0.82}C${w * 0.14} ${h * 0.93} ${w * 0.24} ${h * 0.94} ${w * 0.3} ${h * 0.94}H${w * 0.74}C${w * 0.84} ${h * 0.94} ${w * 0.92} ${h * 0.9} ${w * 0.94} ${h * 0.82}Z`, '#dfe9ee') + box(w * 0.02, rim - 14, w * 0.96, 34, '#ffffff', 17) + faint(box(w * 0.04, rim + 20, w * 0.92, 10, '#6c8797', 5), 0.15) +
    at(w * 0.82, rim - 12, path('M-34-30C-44 0-10 0 10 0C40 0 50-20 54-38C38-34 28-40 14-42C-4-44-30-46-34-30Z', '#fcd65c') + circle(-18, -56, 25, '#fcd65c') + path('M-40-56C-54-58-58-48-54-46Q-46-42-38-46Z', '#f08c3e') + circle(-24, -60, 4, '#35262c')) + foam(w * 0.16, rim + 2, w * 0.3, random, 0.5)
  )
}

/**
 * The cupboard's door seam is at 0.76w, the middle of a box that starts at 0.56w and is 0.4w wide,
 * with a knob 0.03w to either side. The figure is painted after the rug and before the two bowls,
 * so a bowl that overlaps it stands in front.
 */
const meal: Scene = ({ w, h, tone, random, cast }) => {
  // The same 0.66 is passed to room, and the two must change together to keep the cupboard
  // standing on the floor line. With h = 1000 the cupboard spans 410 to 660 and its worktop starts
  // at 394, which is also the baseline given to the mug and the plant.
  const ground = h * 0.66
  return (
    room(w, h, tone, 0.66) + box(0, h * 0.2, w, 14, darker(tone.wall, 0.12)) + shelf(w * 0.08, h * 0.2, w * 0.42, tone, random) + box(w * 0.56, ground - 250, w * 0.4, 250, lighter(tone.cloth, 0.25), 8) + box(w * 0.56 - 10, ground - 266, w * 0.4 + 20, 22, '#fffaf2', 6) + stroke(`M${w * 0.76} ${ground - 230}V${ground - 16}`, darker(tone.cloth, 0.12), 5) + both('') + circle(w * 0.73, ground - 130, 7, tone.accent) + circle(w * 0.79, ground - 130, 7, tone.accent) + mug(w * 0.66, ground - 266, tone.accent) + plant(w * 0.86, ground - 266, 0.56, tone, random) +
    rug(w * 0.5, h * 0.87, w * 0.42, h * 0.08, lighter(tone.leaf, 0.4)) + cast(w * 0.44, h * 0.83, 1.32, pickFrom(random, ['sit', 'loaf', 'sit'])) + bowl(w * 0.66, h * 0.92, tone.accent) + bowl(w * 0.24, h * 0.93, tone.cloth, '#a9d4e6')
  )
}

/**
 * The lamp's light is a trapezoid that ends exactly at the table height and is painted before the
 * figure, so it falls behind it. The table comes after the figure and starts 4 units higher than
 * the figure's baseline, which hides the contact line. The wall cross is two boxes, 22 by 68 and
 * 68 by 22, centred on the same point as the disc.
 */
const clinic: Scene = ({ w, h, tone, random, cast }) => {
  // Shared by the light, the figure, the table, the bottle and the stethoscope-like tube, so the
  // tabletop can be moved by this one value.
  const top = h * 0.74
  return (
    fading(['#e9f4f0', '#cfe6e0'], (fill) => box(0, 0, w, h, fill)) + box(w * 0.07, h * 0.1, w * 0.3, h * 0.24, '#fffaf2', 8) + at(w * 0.22, h * 0.22, ellipse(0, 16, 30, 24, '#7fb5a6') + both(ellipse(-30, -10, 12, 16, '#7fb5a6') + ellipse(-11, -26, 11, 15, '#7fb5a6'))) +
    circle(w * 0.82, h * 0.17, 54, '#fffaf2') + box(w * 0.82 - 11, h * 0.17 - 34, 22, 68, '#ef7f73', 5) + box(w * 0.82 - 34, h * 0.17 - 11, 68, 22, '#ef7f73', 5) + shelf(w * 0.58, h * 0.42, w * 0.36, { ...tone, floor: '#d7c3a8' }, random) +
    stroke(`M${w * 0.5} 0V${h * 0.05}`, '#9fb5b0', 10) + path(`M${w * 0.5 - 80} ${h * 0.1}Q${w * 0.5} ${h * 0.01} ${w * 0.5 + 80} ${h * 0.1}Z`, '#8fb0a8') + faint(path(`M${w * 0.5 - 80} ${h * 0.1}H${w * 0.5 + 80}L${w * 0.86} ${top}H${w * 0.14}Z`, '#fff8d8'), 0.4) +
    cast(w * 0.48, top, 1.28, pickFrom(random, ['sit', 'loaf', 'sit']), 'wide') + box(w * 0.05, top - 4, w * 0.9, 34, '#c9d6db', 10) + box(w * 0.05, top - 4, w * 0.9, 12, '#eef4f5', 6) + box(w * 0.42, top + 30, w * 0.16, h * 0.3, '#a9bac2') + box(0, h * 0.95, w, h * 0.05, '#b9d2cb') +
    at(w * 0.83, top - 4, box(-14, -66, 28, 66, '#fff', 6) + box(-14, -44, 28, 20, '#7fb5a6') + box(-9, -82, 18, 18, '#ef8a7d', 4)) + stroke(`M${w * 0.12} ${top - 40}C${w * 0.02} ${top - 120} ${w * 0.24} ${top - 130} ${w * 0.19} ${top - 34}`, '#54616e', 8) + circle(w * 0.19, top - 22, 16, '#9fb0bd')
  )
}

/**
 * The quilt is painted over the figure, so only what rises above its wavy upper edge, around 0.62h
 * to 0.67h, stays visible. The lighter fold repeats that same upper curve before turning back
 * lower down; if one curve changes, the other has to follow. The 18 motifs form three rows of six,
 * the middle row shifted by half a step: with w = 1080, index 7 lands at 1.5 * 200 + 20 = 320.
 */
const bed: Scene = ({ w, h, tone, random, cast }) => {
  // Quilt, turned-down fold and motifs are all derived from this colour, so they stay in one
  // family under any tone.
  const quilt = tone.cloth
  return (
    room(w, h, tone, 0.7) + frame(w * 0.5, h * 0.15, 190, 140, tone, random) + lamp(w * 0.92, h * 0.72, 0.95, tone) + box(w * 0.05, h * 0.3, w * 0.9, h * 0.4, darker(tone.floor, 0.12), 44) +
    cushion(w * 0.28, h * 0.5, '#fffaf2', -4) + at(w * 0.28, h * 0.5, box(-110, -64, 220, 130, '#fffaf2', 40)) + at(w * 0.7, h * 0.5, box(-110, -64, 220, 130, '#f6ede2', 40)) +
    cast(w * 0.5, h * 0.66, 1.4, pickFrom(random, ['peek', 'curled', 'peek'])) +
    path(`M0 ${h * 0.67}Q${w * 0.25} ${h * 0.62} ${w * 0.5} ${h * 0.66}T${w} ${h * 0.65}V${h}H0Z`, quilt) + path(`M0 ${h * 0.67}Q${w * 0.25} ${h * 0.62} ${w * 0.5} ${h * 0.66}T${w} ${h * 0.65}V${h * 0.72}Q${w * 0.75} ${h * 0.69} ${w * 0.5} ${h * 0.73}T0 ${h * 0.74}Z`, lighter(quilt, 0.55)) +
    times(18, (index) => at((((index % 6) + (index > 5 && index < 12 ? 0.5 : 0)) * w) / 5.4 + 20, h * 0.79 + Math.floor(index / 6) * h * 0.075, path('M0-14C6-4 14-4 14 4C14 12 4 12 0 18C-4 12-14 12-14 4C-14-4-6-4 0-14Z', lighter(quilt, 0.3))))
  )
}

/**
 * Left flap and dark inner wall come first, then the figure, then the right flap and the front
 * panel, which makes the figure look out from inside. The front panel's height is computed as h *
 * 0.93 - edge - 8 so that its bottom stays at 0.93h, level with the shadow: with h = 1000 it runs
 * from 668 to 930.
 */
const carton: Scene = ({ w, h, tone, random, cast }) => {
  // The upper edge of the box and its vertical axis; the flaps are laid out to either side of that
  // axis.
  const [edge, middle] = [h * 0.66, w * 0.5]
  // Half the width of the box, not the full width. With w = 600 it is 216, giving a box 432 wide;
  // from about w = 778 the cap of 280 holds and the box stops growing at 560. The flaps reach out
  // to 1.34 times this value.
  const wide = Math.min(w * 0.36, 280)
  return (
    room(w, h, tone, 0.7) + shelf(w * 0.54, h * 0.24, w * 0.4, tone, random) + plant(w * 0.12, h * 0.76, 1.1, tone, random) + ellipse(middle, h * 0.93, wide * 1.25, 22, '#3b2440', 'opacity=".16"') +
    path(`M${middle - wide} ${edge}L${middle - wide * 1.34} ${edge + 76}L${middle - wide * 1.24} ${edge + 96}L${middle - wide} ${edge + 30}Z`, '#c8955f') + box(middle - wide, edge - 26, wide * 2, 60, '#a87747') + cast(middle, edge + 14, 1.36, 'peek') +
    path(`M${middle + wide} ${edge}L${middle + wide * 1.34} ${edge + 70}L${middle + wide * 1.2} ${edge + 92}L${middle + wide} ${edge + 30}Z`, '#d9a873') + box(middle - wide, edge + 8, wide * 2, h * 0.93 - edge - 8, '#e0b27c', 5) + path(`M${middle - wide} ${edge + 8}H${middle + wide}V${edge + 60}H${middle - wide}Z`, '#4b2038', 'opacity=".07"') + box(middle - 30, edge + 8, 60, 110, '#f3d9ae') +
    at(middle + wide * 0.62, h * 0.86, stroke('M-20 0V-40M-32-28L-20-42L-8-28M16 0V-40M4-28L16-42L28-28', '#b98350', 6)) + mouse(w * 0.86, h * 0.95, '#9aa6b8')
  )
}

/**
 * The posts are painted before the platforms and the base, which cover their ends, so the joints
 * need no exact fit. The figure comes last, 6 units below the top platform's upper edge.
 */
const tower: Scene = ({ w, h, tone, random, cast }) => {
  // The top platform's height and axis, used by the tall post, the platform and the figure alike.
  const [top, middle] = [h * 0.56, w * 0.5]
  // A post 40 wide centred on x, with slanted bands every 18 units; to must be greater than from.
  // Rounding the count down keeps the last band inside the post: from 560 to 900 the length is
  // 340, which gives 18 bands, and the last one ends at offset 14 + 17 * 18 = 320.
  const rope = (x: number, from: number, to: number) => box(x - 20, from, 40, to - from, '#e3c79b') + times(Math.floor((to - from) / 18), (index) => stroke(`M${x - 20} ${from + 8 + index * 18}L${x + 20} ${from + 14 + index * 18}`, '#c9a877', 4))
  return (
    room(w, h, tone, 0.8) + frame(w * 0.18, h * 0.2, 130, 160, tone, random) + pane(w * 0.6, h * 0.08, w * 0.3, h * 0.22, fading(['#b8e0ee', '#f6efd8'], (fill) => box(0, 0, w, h, fill)) + cloud(w * 0.15, 70, 0.7)) +
    rope(middle, top, h * 0.9) + rope(w * 0.76, h * 0.7, h * 0.9) + box(middle - 200, top, 400, 38, tone.cloth, 19) + box(w * 0.62, h * 0.7, w * 0.28, 30, tone.accent, 15) + box(w * 0.16, h * 0.89, w * 0.72, 36, tone.cloth, 16) +
    box(w * 0.17, h * 0.75, w * 0.24, h * 0.14, lighter(tone.accent, 0.2), 20) + circle(w * 0.29, h * 0.825, 44, darker(tone.accent, 0.4)) + stroke(`M${w * 0.84} ${h * 0.73}V${h * 0.79}`, '#9aa6b8', 4) + ball(w * 0.84, h * 0.81, 17, tone.leaf) + cast(middle, top + 6, 1.24, pickFrom(random, ['sit', 'loaf', 'curled']))
  )
}

/**
 * The figure is painted before the laptop and the desk, so the laptop may overlap it and the desk
 * front hides its lowest 4 units. The four lines on the screen start at -76 and take their right
 * ends from a list indexed 0 to 3, which makes them 116, 86, 132 and 66 long. That list needs as
 * many entries as there are lines.
 */
const desk: Scene = ({ w, h, tone, random, cast }) => {
  // The desk surface. The glow is centred 190 above it, and laptop, mug and lamp stand on it.
  const top = h * 0.76
  // The dark wall is mixed from the tone's own wall colour, so the night room still varies with
  // the tone.
  const night = mix(tone.wall, '#3f4a70', 0.72)
  return (
    fading([darker(night, 0.1), night], (fill) => box(0, 0, w, h, fill)) + pane(w * 0.08, h * 0.08, w * 0.34, h * 0.28, box(0, 0, w, h, '#2c3558') + stars(w * 0.34, h * 0.2, random, 14) + moon(w * 0.24, h * 0.08, 24)) + shelf(w * 0.52, h * 0.26, w * 0.42, { ...tone, floor: '#8d7a78' }, random) + glow(w * 0.8, top - 190, 360, '#ffdf9a', 0.55) +
    cast(w * 0.38, top + 4, 1.26, pickFrom(random, ['loaf', 'curled', 'sit'])) + at(w * 0.74, top, path('M-120-10L-100-150H90L110-10Z', '#c9cfdb') + path('M-108-20L-92-140H82L98-20Z', '#6e86b8') + times(4, (index) => stroke(`M-76 ${-116 + index * 24}H${[40, 10, 56, -10][index]}`, '#dfe7f7', 6)) + box(-150, -12, 300, 16, '#aeb6c6', 7)) +
    box(0, top, w, 40, '#b98763') + box(0, top + 40, w, h - top - 40, '#946a4e') + mug(w * 0.1, top, tone.accent) + at(w * 0.95, top, stroke('M0 0V-120L-50-190', '#3d405c', 9) + path('M-90-170L-30-220L-16-176L-66-140Z', tone.accent))
  )
}

/**
 * The opening and its pale lining are painted first, the figure next, and the woven front last.
 * The front's upper edge is a curve whose control point is 60 below the rim, so its middle dips 30
 * below, while the figure's baseline is at 22. The front therefore covers only the lowest part of
 * a figure placed in the middle.
 */
const basket: Scene = ({ w, h, tone, random, cast }) => {
  // The rim height and centre line, from which the opening, the figure and the weave are measured.
  const [edge, middle] = [h * 0.72, w * 0.5]
  // Half the basket's width, capped at 270 from w = 750 upwards. The weave rows shrink from 0.97
  // to 0.865 of it, following the sides as they narrow to 0.84 at the base.
  const wide = Math.min(w * 0.36, 270)
  return (
    room(w, h, tone, 0.64) + plant(w * 0.86, h * 0.7, 1.1, tone, random) + frame(w * 0.26, h * 0.22, 170, 200, tone, random) + rug(middle, h * 0.9, w * 0.46, h * 0.08, lighter(tone.cloth, 0.2)) + ellipse(middle, edge, wide, 44, '#9c7349') + at(middle, edge - 4, ellipse(0, 0, wide * 0.9, 34, '#fff5e6')) +
    cast(middle, edge + 22, 1.3, pickFrom(random, ['curled', 'peek', 'curled'])) + path(`M${middle - wide} ${edge}Q${middle} ${edge + 60} ${middle + wide} ${edge}L${middle + wide * 0.84} ${h * 0.92}Q${middle} ${h * 0.96} ${middle - wide * 0.84} ${h * 0.92}Z`, '#cf9f68') +
    faint(times(4, (index) => stroke(`M${middle - wide * (0.97 - index * 0.035)} ${edge + 22 + index * 36}Q${middle} ${edge + 78 + index * 33} ${middle + wide * (0.97 - index * 0.035)} ${edge + 22 + index * 36}`, '#a87747', 8, 'stroke-dasharray="30 16"')), 0.8) + yarn(w * 0.14, h * 0.9, 40, tone.accent)
  )
}

/**
 * The pose is fixed here, and random is spent only on the confetti, which takes position, colour
 * and angle in that order for its 26 pieces. Half a turn is enough range because a rectangle looks
 * the same after 180 degrees. The pieces stay in the upper 60 percent and are painted before gift,
 * figure and cake, so they never cover those.
 */
const birthday: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, { ...tone, wall: mix(tone.wall, '#ffe3da', 0.4) }, 0.74) + bunting(w, h * 0.05, tone) + balloon(w * 0.13, h * 0.3, tone.accent, h * 0.3) + balloon(w * 0.25, h * 0.24, '#f5cf63', h * 0.34) + balloon(w * 0.88, h * 0.29, tone.cloth, h * 0.3) + times(26, () => at(random() * w, random() * h * 0.6, box(-6, -3, 12, 6, pickFrom(random, ['#ef8a7d', '#f5cf63', '#7fb0a6', '#8aa7c7']), 2), { turn: random() * 180 })) +
  gift(w * 0.14, h * 0.84, 1.2, tone.leaf, '#fffaf2') + cast(w * 0.46, h * 0.86, 1.36, 'sit', 'happy', { isParty: true }) + cake(w * 0.78, h * 0.92, tone.accent)

/**
 * The red square is drawn from -72 to 72 around its own origin, so turning it by 45 degrees leaves
 * it centred and standing on a corner. The text's y is a baseline, and the extra 38 brings the
 * large character down to the middle of the square. The five branches fan out around index 2: the
 * middle one rises to -260, the outer ones lean 88 sideways and reach -200. The third orange is
 * painted last so it rests on the two below.
 */
const newYear: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, { ...tone, wall: '#f9dfc4', floor: '#c98a63' }, 0.76) + lantern(w * 0.17, h * 0.18, 1.15) + lantern(w * 0.83, h * 0.22, 0.95) + at(w * 0.5, h * 0.2, box(-72, -72, 144, 144, '#d8473c', 4), { turn: 45 }) + `<text x="${w * 0.5}" y="${h * 0.2 + 38}" font-size="106" text-anchor="middle" font-family="Noto Serif CJK SC" font-weight="700" fill="#f7d27a">福</text>` +
  at(w * 0.9, h * 0.82, path('M-36 0L-28-90H28L36 0Z', '#e6eef0') + times(5, (index) => stroke(`M0-90Q${(index - 2) * 30}-180 ${(index - 2) * 44} ${-260 + Math.abs(index - 2) * 30}`, '#8a6450', 6) + times(4, (bud) => circle((index - 2) * (16 + bud * 9), -150 - bud * 30 + Math.abs(index - 2) * bud * 8, 10, bud % 2 ? '#f08a8a' : '#ffb8b0')))) +
  cast(w * 0.46, h * 0.88, 1.4, 'sit', 'happy', { scarf: '#d8473c' }) + at(w * 0.8, h * 0.93, times(3, (index) => circle([-34, 34, 0][index] ?? 0, [-30, -30, -78][index] ?? 0, 34, index === 2 ? '#f7a43e' : '#f39532') + path(`M${[-34, 34, 0][index]} ${[-62, -62, -110][index]}q14-14 24-4q-10 10-24 4Z`, '#6f9f5c'))) + times(14, () => circle(random() * w, random() * h * 0.7, 4, '#f2b04c', 'opacity=".6"'))

/**
 * The window, glow and tree are painted before the bulbs and star, so the decorations lie on the
 * branches. The tree's scale grows with h up to 2.5, reached at h = 975, whereas the bulb rows
 * keep following h without such a cap.
 */
const christmas: Scene = ({ w, h, tone, random, cast }) => {
  // Bulbs hang in rows of four that widen downwards like the tree. In row 0 the spacing is 20,
  // giving offsets of -30, -10, 10 and 30; in row 4 it is 92, giving -138 to 138. As 22 is not a
  // multiple of four, row 5 holds only the two left-hand bulbs. Colour depends on the column, so a
  // colour repeats down the tree.
  const bulbs = times(22, (index) => { const row = Math.floor(index / 4); return circle(w * 0.74 + ((index % 4) - 1.5) * (20 + row * 18), h * 0.26 + row * h * 0.085, 10, ['#f5cf63', '#ef6f62', '#8ec5e8', '#fffaf2'][index % 4] ?? '#fff') })
  return (
    room(w, h, { ...tone, wall: mix('#b9c9bd', tone.wall, 0.4) }, 0.76) + pane(w * 0.08, h * 0.1, w * 0.32, h * 0.3, box(0, 0, w, h, '#5f739b') + stars(w * 0.32, h * 0.3, random, 30)) + glow(w * 0.74, h * 0.5, 380, '#ffe6a6', 0.5) + pine(w * 0.74, h * 0.82, Math.min(2.5, h / 390), '#5d8f70') + bulbs + at(w * 0.74, h * 0.2, path('M0-34L9-11L33-10L14 5L21 28L0 14L-21 28L-14 5L-33-10L-9-11Z', '#ffd35c')) +
    gift(w * 0.88, h * 0.9, 1.2, '#d96a5c', '#f7e2b0') + rug(w * 0.4, h * 0.91, w * 0.36, h * 0.06, '#d98a78') + cast(w * 0.38, h * 0.92, 1.34, pickFrom(random, ['sit', 'loaf']), 'happy', { scarf: '#c8483f' })
  )
}

/**
 * A view from above, so there is no wall or room call: the floor fills the canvas. Each step of
 * the loop draws a board seam and one short joint, whose x cycles through three positions so that
 * joints in neighbouring boards don't line up. The rug is a set of ellipses around the canvas
 * centre, and the dash pattern with round caps turns its inner ring into dots. The figure scales
 * with h alone and has scale 1 at h = 650.
 */
const carpet: Scene = ({ w, h, tone, random, cast }) =>
  box(0, 0, w, h, tone.floor) + faint(times(9, (index) => stroke(`M0 ${(index * h) / 8}H${w}M${(index % 3) * w * 0.34 + 60} ${(index * h) / 8}V${((index + 1) * h) / 8}`, darker(tone.floor, 0.3), 4)), 0.3) +
  at(w / 2, h / 2, ellipse(10, 16, w * 0.46, h * 0.42, '#3b2440', 'opacity=".12"') + ellipse(0, 0, w * 0.46, h * 0.42, lighter(tone.cloth, 0.2)) + ellipse(0, 0, w * 0.4, h * 0.365, 'none', `stroke="#fffaf2" stroke-width="9" stroke-dasharray="4 22" stroke-linecap="round"`) + ellipse(0, 0, w * 0.34, h * 0.3, lighter(tone.cloth, 0.42))) +
  cast(w * 0.5, h * 0.43, h / 650, 'belly', pickFrom(random, ['happy', 'asleep', 'wink'])) + mouse(w * 0.16, h * 0.2, '#9aa6b8') + ball(w * 0.84, h * 0.82, 40, tone.accent) + yarn(w * 0.12, h * 0.86, 32, tone.leaf)

/**
 * Pose and expression are drawn separately, so any pose can meet any expression, with 'bow'
 * holding two of three slots. The next draw then decides between yarn and ball; both stand in
 * about the same place, so only one may appear.
 */
const play: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, tone, 0.62) + frame(w * 0.72, h * 0.2, 170, 130, tone, random) + plant(w * 0.12, h * 0.68, 1.2, tone, random) + rug(w * 0.5, h * 0.84, w * 0.46, h * 0.13, lighter(tone.accent, 0.2)) +
  cast(w * 0.56, h * 0.86, 1.3, pickFrom(random, ['bow', 'run', 'bow']), pickFrom(random, ['happy', 'left', 'wide'])) + (random() > 0.5 ? yarn(w * 0.14, h * 0.86, 46, tone.leaf) : ball(w * 0.15, h * 0.85, 44, tone.cloth)) + mouse(w * 0.84, h * 0.95, '#8e9bb0')

/**
 * The mirror is drawn around its own centre, which is why its glints use negative coordinates. The
 * six lamps run from 0.1w to 0.9w in steps of 0.16w. The figure comes before the counter, and the
 * expression is drawn before the bow colour. The comb's ten teeth go from -54 to 54, inside a back
 * that reaches from -64 to 64.
 */
const salon: Scene = ({ w, h, tone, random, cast }) => {
  // The counter's working height. The counter box starts 2 units above it to cover the figure's
  // lower edge, and the bottles use it as their baseline.
  const top = h * 0.76
  return (
    fading([lighter('#f7d9dc', 0.2), '#f3ccd2'], (fill) => box(0, 0, w, h, fill)) + at(w * 0.5, h * 0.3, ellipse(0, 0, w * 0.34, h * 0.24, '#fffaf2') + ellipse(0, 0, w * 0.3, h * 0.21, '#d5e8ee') + faint(stroke(`M${-w * 0.16} ${h * 0.06}L${w * 0.02} ${-h * 0.12}M${-w * 0.06} ${h * 0.1}L${w * 0.12} ${-h * 0.08}`, '#fff', 14), 0.6)) + times(6, (index) => circle(w * (0.1 + index * 0.16), h * 0.05, 15, '#fff1bf') + glow(w * (0.1 + index * 0.16), h * 0.05, 70, '#fff1bf', 0.6)) +
    cast(w * 0.48, top, 1.3, 'sit', pickFrom(random, ['happy', 'open', 'wink']), { bow: pickFrom(random, ['#ef8a7d', '#8d7fc0', '#f0b44c']) }) + box(0, top - 2, w, 34, lighter(tone.floor, 0.5)) + box(0, top + 32, w, h - top, lighter(tone.cloth, 0.2)) +
    at(w * 0.14, top, box(-18, -110, 36, 110, tone.accent, 10) + box(-8, -134, 16, 26, '#fffaf2', 3)) + at(w * 0.24, top, box(-16, -76, 32, 76, tone.leaf, 10) + circle(0, -84, 11, '#fffaf2')) + at(w * 0.84, top - 14, box(-64, -22, 128, 24, '#b98763', 10) + times(10, (index) => stroke(`M${-54 + index * 12} 0V14`, '#8d6349', 4))) + bubbles(w * 0.04, h * 0.4, w * 0.2, h * 0.2, random, 6)
  )
}

/**
 * Twelve bars make eleven gaps, hence the division by 11: with w = 1100 they stand 100 apart, the
 * first and last cut by the canvas edges. The bars end at 0.82h, exactly where the floor begins.
 * The railing is painted before plants and figure, which puts it behind them and in front of the
 * skyline.
 */
const balcony: Scene = ({ w, h, tone, random, cast }) =>
  fading(['#7f93c9', '#f3b0a0', '#ffdca8'], (fill) => box(0, 0, w, h, fill)) + sun(w * 0.7, h * 0.42, 46) + skyline(w, h * 0.66, '#8d7b9c', '#ffe2a0', random, h * 0.28) + faint(box(0, h * 0.5, w, h * 0.2, '#ffdca8'), 0.2) +
  times(12, (index) => box((index * w) / 11 - 7, h * 0.58, 12, h * 0.24, '#5c4f66', 4)) + box(0, h * 0.56, w, 22, '#5c4f66', 8) + box(0, h * 0.82, w, h * 0.18, mix(tone.floor, '#a6788a', 0.3)) + plant(w * 0.12, h * 0.88, 1.2, tone, random) + plant(w * 0.89, h * 0.9, 1, tone, random) + cast(w * 0.48, h * 0.91, 1.28, pickFrom(random, ['back', 'sit', 'loaf']))

/**
 * The door starts at 0.08h and is 0.66h high, so it ends at 0.74h, the fraction passed to room;
 * change both together or the door leaves the floor line. Pose and look are fixed, and the
 * figure's baseline is the middle of the mat, which spans 0.86h to 0.96h.
 */
const entrance: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, tone, 0.74) + box(w * 0.24, h * 0.08, w * 0.5, h * 0.66, darker(tone.cloth, 0.1), 8) + box(w * 0.3, h * 0.13, w * 0.38, h * 0.22, darker(tone.cloth, 0.2), 6) + box(w * 0.3, h * 0.4, w * 0.38, h * 0.28, darker(tone.cloth, 0.2), 6) + circle(w * 0.7, h * 0.42, 13, '#f2c95c') + box(w * 0.8, h * 0.2, w * 0.16, 12, darker(tone.floor, 0.2), 5) + stroke(`M${w * 0.85} ${h * 0.21}C${w * 0.8} ${h * 0.36} ${w * 0.9} ${h * 0.4} ${w * 0.88} ${h * 0.22}`, tone.accent, 9) + plant(w * 0.1, h * 0.8, 1.1, tone, random) +
  box(w * 0.16, h * 0.86, w * 0.68, h * 0.1, lighter(tone.accent, 0.25), 16) + cast(w * 0.5, h * 0.91, 1.34, 'sit', 'up') + at(w * 0.84, h * 0.94, path('M-44 0V-30C-30-40-14-40-4-24C14-18 40-20 44 0Z', '#f4f1ea') + box(-46, -8, 92, 10, tone.accent, 4))

/**
 * The three shelves take their random values before the pose is chosen, so their contents affect
 * it. The dark recess is painted after shelves and uprights and overlaps the uprights slightly,
 * clearing a plain space behind the figure. The figure stands at 0.865h, just under the ledge's
 * top edge at 0.86h, and is painted after the ledge so that it sits on it.
 */
const library: Scene = ({ w, h, tone, random, cast }) => {
  // One wood colour for uprights, ledge and recess. It also replaces the floor colour in the tone
  // given to the shelves, so they can match the rest.
  const wood = darker(tone.floor, 0.22)
  return (
    box(0, 0, w, h, mix(wood, '#4b2038', 0.25)) + times(3, (index) => shelf(w * 0.06, h * (0.2 + index * 0.2), w * 0.88, { ...tone, floor: wood }, random)) + box(0, 0, w * 0.05, h, wood) + box(w * 0.95, 0, w * 0.05, h, wood) + glow(w * 0.5, h * 0.6, 420, '#ffe1a6', 0.3) + box(0, h * 0.86, w, 30, lighter(wood, 0.2)) + box(0, h * 0.86 + 30, w, h * 0.14, wood) +
    box(w * 0.04, h * 0.66, w * 0.92, h * 0.2, mix(wood, '#4b2038', 0.35)) + cast(w * 0.46, h * 0.865, 1.28, pickFrom(random, ['loaf', 'sit', 'curled'])) + at(w * 0.86, h * 0.86, box(-60, -26, 120, 26, tone.accent, 4) + box(-50, -50, 104, 24, tone.cloth, 4) + box(-56, -70, 96, 20, '#f5dfb8', 4))
  )
}

/**
 * This scene takes no random source, so its own props are the same for a given size and tone. The
 * leaves alternate between turns of 160 and -20 degrees, which are opposite directions, so they
 * grow from both sides of the branch. The figure is painted after the branch, otherwise the branch
 * would cross in front of it.
 */
const perch: Scene = ({ w, h, tone, cast }) =>
  room(w, h, tone, 0.86) + pane(w * 0.12, h * 0.08, w * 0.76, h * 0.6, fading(['#a9dcf0', '#f4f2dc'], (fill) => box(0, 0, w, h, fill)) + cloud(w * 0.2, h * 0.12, 1) + cloud(w * 0.56, h * 0.24, 0.7) + circle(w * 0.06, h * 0.6, 130, tone.leaf) + circle(w * 0.62, h * 0.64, 150, darker(tone.leaf, 0.08)), lighter(tone.cloth, 0.35)) +
  stroke(`M${w * 0.04} ${h * 0.66}C${w * 0.3} ${h * 0.62} ${w * 0.6} ${h * 0.68} ${w * 0.97} ${h * 0.62}`, '#9b7358', 24) + times(6, (index) => at(w * (0.08 + index * 0.17), h * 0.64, path('M0 0C-20-30-8-54 6-66C22-46 20-20 0 0Z', index % 2 ? tone.leaf : lighter(tone.leaf, 0.2)), { turn: index % 2 ? 160 : -20 })) + cast(w * 0.5, h * 0.65, 1.5, 'sit')

/**
 * Depth inside the tank comes from the order: water, sand, weeds, figure, then bubbles and the
 * pale glass reflection over it. The weeds' tips cycle through 0.5h, 0.45h and 0.4h to avoid an
 * even row. The stand comes last and covers the tank's lower edge.
 */
const tank: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, tone, 0.86) + frame(w * 0.2, h * 0.12, 130, 100, tone, random) + box(w * 0.05, h * 0.24, w * 0.9, h * 0.58, '#7fc4d4', 18) + fading(['#b6e6ea', '#5fb0c6'], (fill) => box(w * 0.07, h * 0.3, w * 0.86, h * 0.5, fill, 10)) + path(`M${w * 0.07} ${h * 0.74}Q${w * 0.3} ${h * 0.69} ${w * 0.5} ${h * 0.73}T${w * 0.93} ${h * 0.72}V${h * 0.8}H${w * 0.07}Z`, '#f0d9a6') +
  times(7, (index) => stroke(`M${w * (0.14 + index * 0.13)} ${h * 0.75}C${w * (0.1 + index * 0.13)} ${h * 0.66} ${w * (0.18 + index * 0.13)} ${h * 0.6} ${w * (0.13 + index * 0.13)} ${h * (0.5 - (index % 3) * 0.05)}`, index % 2 ? '#5f9f74' : '#86bb6e', 13)) + cast(w * 0.46, h * 0.58, 1.35, 'sit') + bubbles(w * 0.2, h * 0.34, w * 0.6, h * 0.3, random, 12) + faint(path(`M${w * 0.1} ${h * 0.32}H${w * 0.2}L${w * 0.14} ${h * 0.7}H${w * 0.1}Z`, '#fff'), 0.25) + box(w * 0.03, h * 0.81, w * 0.94, 28, darker(tone.floor, 0.2), 8)

/**
 * The flecks start between 0.75h and 0.99h, while the wavy bedding surface never dips below about
 * 0.74h, so they don't start on the wall; a lower surface curve would need a new range. The
 * wheel's twelve rungs are one stroke turned in steps of 30 degrees around the hub. Each fleck
 * takes four random values, 280 in total, before anything later could draw.
 */
const nest: Scene = ({ w, h, tone, random, cast }) =>
  fading([lighter(tone.wall, 0.3), tone.wall], (fill) => box(0, 0, w, h, fill)) + at(w * 0.75, h * 0.44, circle(0, 0, w * 0.2, darker(tone.cloth, 0.1)) + circle(0, 0, w * 0.165, lighter(tone.cloth, 0.4)) + times(12, (index) => at(0, 0, stroke(`M0 ${-w * 0.165}V${-w * 0.125}`, tone.cloth, 6), { turn: index * 30 })) + circle(0, 0, 14, tone.accent) + path(`M-20 0L-70 ${w * 0.26}H70L20 0Z`, darker(tone.cloth, 0.2), 'opacity=".8"')) +
  at(w * 0.2, h * 0.72, path('M-100 0V-120L0-200L100-120V0Z', tone.accent) + path('M-120-110L0-216L120-110L100-94L0-180L-100-94Z', darker(tone.accent, 0.25)) + path('M-40 0V-50A40 40 0 0 1 40-50V0Z', darker(tone.accent, 0.5))) +
  path(`M0 ${h * 0.72}Q${w * 0.25} ${h * 0.68} ${w * 0.5} ${h * 0.72}T${w} ${h * 0.7}V${h}H0Z`, '#f0d9a8') + faint(times(70, () => { const [x, y] = [random() * w, h * between(random, 0.75, 0.99)]; return stroke(`M${x} ${y}l${between(random, -22, 22)} ${between(random, -9, 9)}`, '#c9a25e', 5) }), 0.6) + cast(w * 0.52, h * 0.88, 1.7, 'sit') + times(6, (index) => ellipse(w * (0.12 + index * 0.05), h * 0.93 + (index % 2) * 16, 11, 7, '#7d5f4b'))

/**
 * The basin is painted over the figure, so only the part above the rim shows, and the lip then
 * hides the basin's upper edge. The tap is painted before the figure and therefore stands behind
 * it.
 */
const sink: Scene = ({ w, h, tone, random, cast }) => {
  // The vertical tile lines stop here while the horizontal ones continue, and the tap, plant,
  // figure and basin are all measured from it.
  const rim = h * 0.7
  return (
    box(0, 0, w, h, mix(tone.wall, '#ffffff', 0.2)) + faint(times(10, (index) => stroke(`M0 ${index * 100}H${w}M${index * 100} 0V${rim}`, darker(tone.wall, 0.2), 4)), 0.25) + box(w * 0.2, h * 0.05, w * 0.6, h * 0.36, '#fffaf2', 30) + box(w * 0.22, h * 0.066, w * 0.56, h * 0.33, '#cfe3ea', 24) + faint(stroke(`M${w * 0.3} ${h * 0.3}L${w * 0.46} ${h * 0.1}M${w * 0.4} ${h * 0.34}L${w * 0.6} ${h * 0.1}`, '#fff', 14), 0.6) +
    stroke(`M${w * 0.8} ${rim}V${rim - 130}Q${w * 0.8} ${rim - 170} ${w * 0.72} ${rim - 166}V${rim - 130}`, '#a9b7c0', 18) + plant(w * 0.12, rim, 0.66, tone, random) + cast(w * 0.47, rim - 12, 1.34, 'peek') + path(`M${w * 0.16} ${rim - 4}H${w * 0.78}Q${w * 0.76} ${rim + 160} ${w * 0.58} ${rim + 166}H${w * 0.36}Q${w * 0.18} ${rim + 160} ${w * 0.16} ${rim - 4}Z`, '#fffdf9') + box(w * 0.13, rim - 14, w * 0.68, 30, '#ffffff', 15) + faint(path(`M${w * 0.2} ${rim + 60}Q${w * 0.26} ${rim + 160} ${w * 0.36} ${rim + 166}H${w * 0.58}Q${w * 0.74} ${rim + 160} ${w * 0.77} ${rim + 50}Q${w * 0.5} ${rim + 130} ${w * 0.2} ${rim + 60}Z`, '#8fa6b4'), 0.25) + at(w * 0.9, rim + 10, box(-16, -90, 32, 90, tone.accent, 9))
  )
}

/**
 * The fan is one group standing on its base, with its hub at -290. The blades are turned around
 * that hub, and the guard ring is painted last so that it lies over them. The melon slice is three
 * half discs with a common centre and radii of 86, 76 and 68, leaving a rind of 10 and a pale band
 * of 8. Painted in another order, the largest would hide the others.
 */
const summer: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, { ...tone, wall: '#d5ecec' }, 0.66) + pane(w * 0.08, h * 0.08, w * 0.34, h * 0.3, fading(['#86cbe8', '#e2f4ee'], (fill) => box(0, 0, w, h, fill)) + sun(w * 0.22, 60, 26) + cloud(w * 0.14, 130, 0.6)) + at(w * 0.8, h * 0.72, stroke('M0 0V-230', '#fffaf2', 16) + ellipse(0, 0, 70, 14, '#fffaf2') + circle(0, -290, 100, '#fffaf2') + circle(0, -290, 88, '#cfe6ec') + times(4, (index) => at(0, -290, path('M0 0C-40-20-40-70 0-80C20-60 16-20 0 0Z', tone.cloth), { turn: index * 90 + 20 })) + circle(0, -290, 15, tone.accent) + circle(0, -290, 96, 'none', 'stroke="#fffaf2" stroke-width="7"')) +
  ellipse(w * 0.5, h * 0.88, w * 0.46, h * 0.09, '#e8d8a8') + faint(times(7, (index) => stroke(`M${w * 0.1} ${h * (0.83 + index * 0.016)}H${w * 0.9}`, '#c9b27a', 3)), 0.5) + cast(w * 0.44, h * 0.88, 1.3, pickFrom(random, ['loaf', 'sit', 'curled'])) + at(w * 0.8, h * 0.95, path('M-86-60A86 86 0 0 0 86-60Z', '#5f9f5c') + path('M-76-60A76 76 0 0 0 76-60Z', '#fff3dc') + path('M-68-60A68 68 0 0 0 68-60Z', '#ee6f68') + times(6, (index) => ellipse(-42 + index * 17, -40 + (index % 2) * 16, 4, 6, '#4b3640')))

/**
 * The figure sits between two layers of laundry, a lighter one behind and a darker one in front,
 * which makes it look as if it were inside the drum.
 */
const washer: Scene = ({ w, h, tone, random, cast }) => {
  // Centre and radius of the door glass. Using the shorter side keeps it a circle that fits both
  // ways: 800 by 1000 gives 248, with rings of 260 and 282 around it.
  const [x, y, r] = [w * 0.5, h * 0.58, Math.min(w, h) * 0.31]
  // The rings are painted from large to small so each leaves a band visible. The laundry shapes
  // start and end almost on the drum's circle: 0.9r across and 0.4r down is about 0.985r from the
  // centre. Their closing arc of radius r therefore follows the drum's edge, and changing those
  // fractions would make the laundry stick out or leave a gap.
  return room(w, h, tone, 0.86) + shelf(w * 0.06, h * 0.14, w * 0.5, tone, random) + box(w * 0.1, h * 0.2, w * 0.8, h * 0.7, '#fffdf9', 26) + box(w * 0.1, h * 0.2, w * 0.8, h * 0.09, '#e9eef1', 26) + circle(w * 0.2, h * 0.245, 17, tone.accent) + circle(w * 0.28, h * 0.245, 17, tone.cloth) + box(w * 0.6, h * 0.228, w * 0.22, 32, '#5f6f86', 8) + circle(x, y, r + 34, '#c3ccd4') + circle(x, y, r + 12, '#8e9aa8') + circle(x, y, r, '#4f5a70') + path(`M${x - r * 0.9} ${y + r * 0.4}Q${x} ${y + r * 0.1} ${x + r * 0.9} ${y + r * 0.4}A${r} ${r} 0 0 1 ${x - r * 0.9} ${y + r * 0.4}Z`, lighter(tone.cloth, 0.3)) + cast(x, y + r * 0.62, 1.16, 'peek') + path(`M${x - r * 0.84} ${y + r * 0.55}Q${x} ${y + r * 0.74} ${x + r * 0.84} ${y + r * 0.55}A${r} ${r} 0 0 1 ${x - r * 0.84} ${y + r * 0.55}Z`, tone.cloth) + box(0, h * 0.9, w, h * 0.1, tone.floor)
}

/**
 * The landscape is laid out from the window's own corner and moved into place by at. Nothing here
 * clips the hills, so both hill paths trace the window's rounded lower corners themselves and end
 * at 0.46h, the sky's height.
 */
const train: Scene = ({ w, h, tone, random, cast }) => {
  // The table height; the figure's baseline is 4 units lower, and the table painted over it hides
  // that part.
  const top = h * 0.76
  // Seats come after the window and cover its lower corners, then the figure, then the table.
  // Window size appears both in the sky box and in the two hill outlines, so a new size must be
  // entered in all three.
  return box(0, 0, w, h, mix(tone.wall, '#f4f1ea', 0.5)) + box(w * 0.06, h * 0.08, w * 0.88, h * 0.5, '#dfe5e8', 44) + at(w * 0.09, h * 0.1, fading(['#9cd2ea', '#fbf1d6'], (fill) => box(0, 0, w * 0.82, h * 0.46, fill, 34)) + cloud(w * 0.2, h * 0.1, 0.9) + path(`M0 ${h * 0.32}Q${w * 0.2} ${h * 0.18} ${w * 0.42} ${h * 0.3}T${w * 0.82} ${h * 0.26}V${h * 0.42}Q${w * 0.82} ${h * 0.46} ${w * 0.78} ${h * 0.46}H30Q0 ${h * 0.46} 0 ${h * 0.42}Z`, '#a5cc9c') + path(`M0 ${h * 0.37}Q${w * 0.4} ${h * 0.3} ${w * 0.82} ${h * 0.36}V${h * 0.42}Q${w * 0.82} ${h * 0.46} ${w * 0.78} ${h * 0.46}H30Q0 ${h * 0.46} 0 ${h * 0.42}Z`, '#f3d873')) + box(-20, h * 0.5, w * 0.2, h * 0.5, tone.cloth, 40) + box(w * 0.82, h * 0.5, w * 0.3, h * 0.5, tone.cloth, 40) + cast(w * 0.5, top + 4, 1.28, pickFrom(random, ['sit', 'back', 'loaf'])) + box(w * 0.12, top, w * 0.76, 30, '#fffaf2', 12) + box(w * 0.12, top + 24, w * 0.76, 10, '#4b2038', 4, 'opacity=".1"') + mug(w * 0.24, top, tone.accent) + box(w * 0.46, top + 30, w * 0.08, h * 0.3, '#c9d2d8')
}

/**
 * The loop and the dark back panel lie behind the figure, the front panel before it, so the figure
 * peers out of the opening.
 */
const backpack: Scene = ({ w, h, tone, random, cast }) => {
  // The bag's axis and opening height. Its widths are fixed distances from x, so the bag keeps its
  // width on any canvas, though its lower end follows h.
  const [x, edge] = [w * 0.5, h * 0.56]
  // The bag uses the accent colour, and its shades as well as the badge's paw are taken from this
  // value.
  const cloth = tone.accent
  // The front's upper edge curves down to 45 below the opening at its middle, and the figure's
  // baseline is at 16, so the front covers only what hangs lower than that curve. The badge is
  // painted last, as a pale disc with the mark in its own group on the same centre.
  return room(w, h, tone, 0.72) + frame(w * 0.2, h * 0.2, 140, 170, tone, random) + plant(w * 0.88, h * 0.78, 1.15, tone, random) + ellipse(x, h * 0.94, 260, 20, '#3b2440', 'opacity=".16"') + stroke(`M${x - 60} ${edge - 20}C${x - 60} ${edge - 90} ${x + 60} ${edge - 90} ${x + 60} ${edge - 20}`, darker(cloth, 0.25), 18) + box(x - 200, edge - 20, 400, 90, darker(cloth, 0.4), 50) + cast(x, edge + 16, 1.3, 'peek') + path(`M${x - 204} ${edge + 20}Q${x} ${edge + 70} ${x + 204} ${edge + 20}L${x + 224} ${h * 0.88}Q${x + 220} ${h * 0.94} ${x + 160} ${h * 0.94}H${x - 160}Q${x - 220} ${h * 0.94} ${x - 224} ${h * 0.88}Z`, cloth) + box(x - 130, h * 0.76, 260, h * 0.15, lighter(cloth, 0.2), 26) + stroke(`M${x - 108} ${h * 0.79}H${x + 108}`, darker(cloth, 0.2), 6) + circle(x + 150, h * 0.72, 22, '#fffaf2') + at(x + 150, h * 0.72, ellipse(0, 4, 9, 7, cloth) + both(circle(-9, -5, 4, cloth) + circle(-3, -10, 4, cloth)))
}

/**
 * The blanket is two shapes with the figure between them: the large mound behind, the lighter fold
 * in front. The fold is slightly wider than the mound at the bottom and hides its lower edge. The
 * pose stays 'peek', and only the expression varies.
 */
const blanket: Scene = ({ w, h, tone, random, cast }) =>
  room(w, h, tone, 0.6) + pane(w * 0.56, h * 0.08, w * 0.34, h * 0.3, box(0, 0, w, h, '#6f83ad') + stars(w * 0.34, h * 0.3, random, 18) + moon(w * 0.1, 70, 22), tone.cloth) + lamp(w * 0.12, h * 0.66, 1, tone) + box(0, h * 0.62, w, h * 0.4, lighter(tone.cloth, 0.35)) + faint(ellipse(w * 0.5, h * 0.93, w * 0.42, 26, '#3b2440'), 0.14) + path(`M${w * 0.14} ${h * 0.92}C${w * 0.1} ${h * 0.66} ${w * 0.3} ${h * 0.56} ${w * 0.5} ${h * 0.56}S${w * 0.9} ${h * 0.66} ${w * 0.86} ${h * 0.92}Q${w * 0.5} ${h * 0.97} ${w * 0.14} ${h * 0.92}Z`, tone.accent) + cast(w * 0.5, h * 0.8, 1.3, 'peek', pickFrom(random, ['asleep', 'open', 'happy'])) + path(`M${w * 0.13} ${h * 0.9}C${w * 0.2} ${h * 0.74} ${w * 0.36} ${h * 0.82} ${w * 0.5} ${h * 0.82}S${w * 0.8} ${h * 0.74} ${w * 0.87} ${h * 0.9}Q${w * 0.5} ${h * 0.99} ${w * 0.13} ${h * 0.9}Z`, lighter(tone.accent, 0.14)) + faint(times(5, (index) => stroke(`M${w * (0.22 + index * 0.14)} ${h * 0.86}q14 26 0 46`, '#fff', 7)), 0.4)

/** A backdrop as photographers have it. */
const studio: Scene = ({ w, h, tone, random, cast }) => {
  // Gives 0, 1, 2 or 3 as long as random stays below 1; a draw of 0.6 becomes 2. The last branch
  // below takes whatever is not 0, 1 or 2.
  const kind = Math.floor(random() * 4)
  // Only the chosen backdrop is built, and none of them draws from random. The arch's radius of
  // 0.36w is half its width, so the top is a true half circle. The 16 rays are 22.5 degrees apart
  // and close the full turn. The 40 dots fill rows of six, odd rows shifted by half a step, with
  // four left for the seventh row. The plants stack four leaf pairs, 90 apart, each lighter than
  // the one below.
  const back =
    kind === 0 ? path(`M${w * 0.14} ${h}V${h * 0.46}A${w * 0.36} ${w * 0.36} 0 0 1 ${w * 0.86} ${h * 0.46}V${h}Z`, lighter(tone.accent, 0.3))
    : kind === 1 ? circle(w * 0.5, h * 0.46, Math.min(w, h) * 0.42, lighter(tone.cloth, 0.1)) + times(16, (index) => at(w * 0.5, h * 0.46, box(-7, -Math.min(w, h) * 0.5, 14, 34, tone.cloth, 7), { turn: index * 22.5 }))
    : kind === 2 ? times(40, (index) => circle(((index % 6) + (Math.floor(index / 6) % 2) * 0.5) * (w / 5.4), Math.floor(index / 6) * (h / 6), 17, lighter(tone.accent, 0.35)))
    : times(8, (index) => at(w * (0.02 + index * 0.14), h * 0.98, times(4, (leaf) => at(0, -leaf * 90, path('M0 0C-50-14-66-60-60-90C-24-80 2-44 0 0Z', lighter(tone.leaf, 0.15 + leaf * 0.12)) + path('M0-30C50-44 66-90 60-120C24-110-2-74 0-30Z', lighter(tone.leaf, 0.2 + leaf * 0.12))))))
  // The figure is scaled by the shorter side, so it fits portrait and landscape alike: at 770 the
  // scale is 2. It comes last and has no props in front of it.
  return fading([lighter(tone.wall, 0.2), darker(tone.wall, 0.03)], (fill) => box(0, 0, w, h, fill)) + back + cast(w * 0.5, h * 0.62, Math.min(w, h) / 385, 'bust')
}

/**
 * The only export, and a scene is reachable from outside only if it is listed here. The shorthand
 * keys equal the constant names, so renaming a constant also changes the key that callers look up.
 */
export const indoors = { sink, summer, washer, train, backpack, blanket, studio, sofa, rain, sunbeam, bath, meal, clinic, bed, carton, tower, desk, basket, birthday, newYear, christmas, carpet, play, salon, balcony, entrance, library, perch, tank, nest }
