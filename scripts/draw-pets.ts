import { mkdirSync, writeFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { findChromium } from './chromium.mjs'
import { shoot } from './draw/film.ts'
import { draw } from './draw/pictures.ts'

/** Draws the pictures of the types among which a new pet is introduced. Run it in the project's folder. */
const folder = 'src/areas/pets/pictures'
const types = { cat: 'buding-meal-wide', dog: 'bianbian-play-bow-wide', other: 'huasheng-nest-wide' }

mkdirSync(folder, { recursive: true })
const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
for (const [type, name] of Object.entries(types)) {
  writeFileSync(`${folder}/${type}.webp`, await shoot(page, { ...draw(name), width: 720, height: 540 }, 'image/webp', 0.75))
}
await browser.close()
