import { mkdirSync, writeFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { findChromium } from './chromium.mjs'
import { drawEvening } from './draw/evening.ts'
import { film, shoot } from './draw/film.ts'

// Makes two backgrounds for login pages: a picture for the top of the page, and a video for the whole page. Needs ffmpeg. Run it as
// `npx tsx scripts/draw-login.ts`.

const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
writeFileSync('src/areas/login/evening.webp', await shoot(page, drawEvening(1125, 780), 'image/webp', 0.8))
mkdirSync('public/static/assets/video', { recursive: true })
await film(page, 'public/static/assets/video/login.mp4', 6, (moment) => drawEvening(1080, 2340, moment))
await browser.close()
