import { randomInt, randomUUID } from 'node:crypto'
import { writePng, type Colour } from './png.ts'

// A captcha is a picture of four digits. The user can try each captcha only once. Tests can't read pictures, so they set the environment
// variable PICTURE_CODE to four digits, which all pictures then show.

/** Milliseconds for which a captcha is valid. */
const lifetime = 5 * 60 * 1000
const mostWaiting = 1000
const waiting = new Map<string, { digits: string; end: number }>()

export function newCaptcha(): { imageBase64: string; token: string } {
  const digits = process.env.PICTURE_CODE ?? String(randomInt(10_000)).padStart(4, '0')
  const token = randomUUID()
  waiting.set(token, { digits, end: Date.now() + lifetime })
  const [oldest] = waiting.keys()
  if (oldest && waiting.size > mostWaiting) waiting.delete(oldest)
  return { imageBase64: draw(digits).toString('base64'), token }
}

export function solvesCaptcha(token: string, digits: string): boolean {
  const captcha = waiting.get(token)
  waiting.delete(token)
  return !!captcha && captcha.digits === digits.trim() && captcha.end > Date.now()
}

const width = 124
const height = 44
const ground: Colour = [245, 246, 247]
const specks: Colour = [196, 202, 208]
const inks: Colour[] = [[77, 123, 174], [176, 108, 40], [70, 130, 90], [120, 90, 160]]

/** The shapes of the digits 0 to 9: five rows of three dots. Each character is one row, and its three bits are the dots. */
const font = ['75557', '26227', '71747', '71717', '55711', '74717', '74757', '71222', '75757', '75717']
const dot = 6

function draw(digits: string): Buffer {
  const pixels = new Uint8Array(width * height)
  const phase = randomInt(100)
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const column = Math.floor((x - 17 + 4 * Math.sin(y / 8 + phase)) / dot)
      const row = Math.floor((y - 7 + 3 * Math.sin(x / 12 + phase)) / dot)
      const place = Math.floor(column / 4)
      const bits = Number(font[Number(digits[place])]?.[row] ?? 0)
      const isInk = column % 4 < 3 && (bits >> (2 - (column % 4))) % 2 === 1
      pixels[y * width + x] = isInk ? 2 + place : randomInt(8) ? 0 : 1
    }
  }
  return writePng(width, height, [ground, specks, ...inks], pixels)
}
