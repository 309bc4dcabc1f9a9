import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { findChromium } from './chromium.mjs'
import { shoot } from './draw/film.ts'
import { draw, pictureNames } from './draw/pictures.ts'
import { drawPoster, posters } from './draw/posters.ts'

// Draws the pictures whose names appear in `server/seed/`, and the posters for invitations. Don't delete pictures whose names no longer
// appear: the stored data of earlier versions still shows them. `npx tsx scripts/draw-world.ts` draws only missing pictures. With `--all`,
// it draws all pictures.

const folder = 'server/world/'
const seed = 'server/seed/'
const sizesFile = folder + 'sizes.json'

const texts = readdirSync(seed, { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.ts'))
  .map((file) => readFileSync(seed + file, 'utf8'))
const names = [...new Set(texts.flatMap((text) => text.match(pictureNames) ?? []))].sort()

mkdirSync(folder, { recursive: true })

const isComplete = process.argv.includes('--all')
const missing = names.filter((name) => isComplete || !existsSync(`${folder}${name}.webp`))
const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
for (const name of missing) writeFileSync(`${folder}${name}.webp`, await shoot(page, draw(name), 'image/webp', 0.8))

/** The folder of the posters with which users invite their friends. The app loads the posters by name, so their names must not change. */
const invitations = folder + 'bucket/invite/temp/'
mkdirSync(invitations, { recursive: true })
for (const index of posters.keys()) {
  const file = `${invitations}posters${index + 1}.jpg`
  if (isComplete || !existsSync(file)) writeFileSync(file, await shoot(page, drawPoster(index), 'image/jpeg', 0.85))
}
await browser.close()

const sizes = Object.fromEntries(names.map((name) => [name, [draw(name).width, draw(name).height]]))
writeFileSync(
  sizesFile,
  `{\n${Object.entries(sizes)
    .map(([name, size]) => `  "${name}": ${JSON.stringify(size)}`)
    .join(',\n')}\n}\n`,
)
console.log(`${missing.length} pictures drawn, ${names.length} in all`)
