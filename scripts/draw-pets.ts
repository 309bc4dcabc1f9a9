import { mkdirSync, writeFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { findChromium } from './chromium.mjs'
import { shoot } from './draw/film.ts'
import { draw } from './draw/pictures.ts'

// Draws the pictures for the pages on which the user chooses a kind of animal. Run it as `npx tsx scripts/draw-pets.ts`.

type Drawing = [name: string, width: number, height: number]
const pictures: Record<string, Record<string, Drawing>> = {
  // For the page on which the user chooses the type of a new pet.
  'src/areas/pets/pictures': {
    cat: ['buding-meal-wide', 720, 540],
    dog: ['bianbian-play-bow-wide', 720, 540],
    other: ['huasheng-nest-wide', 720, 540],
  },
  // For the assistant that explains a pet's face. The user chooses the animal with the small pictures. Until the user adds a photo, the large
  // picture of the chosen animal is shown.
  'src/pages/mw/pictures': {
    cat: ['huahua-studio-bust-square', 330, 330],
    dog: ['duanduan-studio-bust-square-4', 330, 330],
    both: ['banban_buding-park-wide-2', 440, 330],
    'cat-large': ['buding-studio-bust-tall-14', 720, 960],
    'dog-large': ['chaiqi-studio-bust-tall-4', 720, 960],
    'both-large': ['laifu_buding-park-tall-4', 720, 960],
  },
}

const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
for (const [folder, drawings] of Object.entries(pictures)) {
  mkdirSync(folder, { recursive: true })
  for (const [file, [name, width, height]] of Object.entries(drawings)) {
    writeFileSync(`${folder}/${file}.webp`, await shoot(page, { ...draw(name), width, height }, 'image/webp', 0.75))
  }
}
await browser.close()
