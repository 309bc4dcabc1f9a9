import { mkdirSync, writeFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { findChromium } from './chromium.mjs'
import { shoot } from './draw/film.ts'
import { gift, gifts, type GiftName } from './draw/gifts.ts'
import { at, between, eased, pictureOf, randomFrom, times, path, type Random } from './draw/shapes.ts'
import { writeSvga, type Place, type Sprite } from './draw/svga.ts'

// Makes the animations that are shown on the whole screen when a user sends a gift. Run it as `npx tsx scripts/draw-gifts.ts`.

const folder = 'server/world/gifts/'
const [width, height, framesPerSecond, seconds] = [750, 1334, 20, 2.8]
const side = 320

function sprite(picture: string, place: (moment: number) => Place): Sprite {
  const frames = Array.from({ length: seconds * framesPerSecond }, (_, frame) => {
    const at = place(frame / framesPerSecond)
    return at.alpha === 0 || at.size === 0 ? undefined : at
  })
  return { picture, side, frames }
}

/** The large gift: it pops up in the middle, rocks, then rises and fades out. */
const hero = (moment: number): Place => ({
  x: width / 2,
  y: height * 0.44 - 260 * eased(moment, 2.2, 2.8),
  size: 1.35 * (eased(moment, 0, 0.3) + 0.16 * Math.sin(Math.PI * eased(moment, 0.15, 0.55))),
  turn: 9 * Math.sin(moment * 5) * (1 - eased(moment, 1.6, 2.2)),
  alpha: 1 - eased(moment, 2.3, 2.75),
})

const rays = (moment: number): Place => ({
  x: width / 2,
  y: height * 0.44,
  size: 2.6 * eased(moment, 0.1, 0.6),
  turn: moment * 24,
  alpha: 0.75 * (1 - eased(moment, 1.9, 2.5)),
})

/**
 * How the small gifts move around the large one. Each function chooses a random path, and returns a function for the place of a gift at a
 * given moment.
 */
const ways: Record<(typeof gifts)[GiftName]['way'], (random: Random) => (moment: number) => Place> = {
  falls(random) {
    const [x, start, size, spin, pace] = [between(random, 40, width - 40), between(random, 0, 1.1), between(random, 0.2, 0.42), between(random, -160, 160), between(random, 1.2, 1.7)]
    return (moment) => ({ x, y: -90 + ((moment - start) / pace) * (height + 180), size, turn: spin * moment, alpha: moment < start || moment > start + pace ? 0 : 1 })
  },
  rises(random) {
    const [x, start, size, sway, pace] = [between(random, 40, width - 40), between(random, 0, 1), between(random, 0.22, 0.46), between(random, 10, 40), between(random, 1.3, 1.8)]
    return (moment) => ({
      x: x + sway * Math.sin(moment * 4 + x),
      y: height + 90 - ((moment - start) / pace) * (height + 180),
      size,
      turn: sway / 4,
      alpha: moment < start || moment > start + pace ? 0 : 1,
    })
  },
  bursts(random) {
    const [angle, reach, size, spin] = [between(random, 0, 2 * Math.PI), between(random, 260, 620), between(random, 0.2, 0.4), between(random, -200, 200)]
    return (moment) => {
      const way = Math.sqrt(eased(moment, 0.25, 1.5))
      return {
        x: width / 2 + Math.cos(angle) * reach * way,
        y: height * 0.44 + Math.sin(angle) * reach * way + 180 * eased(moment, 1, 2.6),
        size,
        turn: spin * way,
        alpha: moment < 0.25 ? 0 : 1 - eased(moment, 1.5, 2.4),
      }
    }
  },
}

mkdirSync(folder, { recursive: true })
const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
const beam = path('M0 0L-22-150H22Z', '#ffe08a', 'opacity=".6"')
const light = await shoot(page, pictureOf(160, 160, at(80, 80, times(10, (index) => at(0, 0, beam, { turn: index * 36, size: 0.5 })))), 'image/png')
for (const name of Object.keys(gifts) as GiftName[]) {
  const random = randomFrom(name)
  const picture = await shoot(page, pictureOf(side, side, gift(name, side)), 'image/png')
  const small = Array.from({ length: 16 }, () => sprite('gift', ways[gifts[name].way](random)))
  const sprites = [sprite('light', rays), ...small, sprite('gift', hero)]
  writeFileSync(`${folder}${name}.svga`, writeSvga({ width, height, framesPerSecond, pictures: { light, gift: picture }, sprites }))
}
await browser.close()
