import { mkdirSync, writeFileSync } from 'node:fs'
import { chromium, type Page } from '@playwright/test'
import { findChromium } from './chromium.mjs'
import { clips, drawClip, type ClipName } from './draw/clips.ts'
import { film, shoot } from './draw/film.ts'
import { soundOf } from './draw/tunes.ts'

// Makes the videos of the demo data and their covers. Needs ffmpeg. `npx tsx scripts/draw-clips.ts` makes all videos. To make only some
// videos, add their names.

const folder = 'server/world/clips/'
const known = Object.keys(clips) as ClipName[]
const names = process.argv.length > 2 ? known.filter((name) => process.argv.includes(name)) : known

mkdirSync(folder, { recursive: true })
const browser = await chromium.launch({ executablePath: findChromium() })
await Promise.all(names.map(async (name) => make(await browser.newPage(), name)))
await browser.close()

const sizes = known.map((name) => `  "${name}": [${clips[name].width}, ${clips[name].height}]`)
writeFileSync(`${folder}sizes.json`, `{\n${sizes.join(',\n')}\n}\n`)

async function make(page: Page, name: ClipName): Promise<void> {
  const { seconds } = clips[name]
  writeFileSync(`${folder}${name}.webp`, await shoot(page, drawClip(name, 0), 'image/webp', 0.8))
  await film(page, `${folder}${name}.mp4`, seconds, (moment) => drawClip(name, moment), soundOf(name, seconds))
}
