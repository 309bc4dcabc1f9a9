import { readFileSync } from 'node:fs'
import { icons as emoji } from '@iconify-json/fluent-emoji-flat'
import { icons } from '@iconify-json/ph'
import { at, box } from './shapes.ts'

/** The width of all pictures here: those of the tasks for cans, of the buttons on the community page, and of the prizes. */
const side = 160

/** An icon with dark lines and yellow areas. */
const line = (name: string) => {
  const { body = '' } = icons.icons[`${name}-duotone`] ?? {}
  return at(0, 0, body.replace('currentColor', '#333333').replace('opacity=".2"', 'fill="#fbc02d"'), { size: side / 256 })
}
export const tasks = {
  heart: line('heart'),
  bubble: line('chat-circle-text'),
  camera: line('camera'),
  calendar: line('calendar-check'),
  bowl: line('bowl-food'),
  question: line('question'),
}
const tile = (name: string) => box(0, 0, side, side, '#ffffff') + at(side / 4, side / 4, line(name), { size: 0.5 })
export const doors = {
  circles: tile('planet'),
  questions: tile('question'),
  groups: tile('chats-circle'),
  topics: tile('hash'),
  articles: tile('book-open-text'),
}

const drawing = readFileSync('src/components/pictures/can.svg', 'utf8').replaceAll(/^<svg[^>]*>|<\/svg>\s*$/g, '')
const can = (x: number, y: number, width: number) => at(x, y, drawing, { size: width / 96 })
const flat = (name: string, x = 8, y = 8, width = side - 16, turn = 0) => at(x, y, emoji.icons[name]?.body ?? '', { size: width / 32, turn })
export const prizes = {
  can: can(12, 18, 136),
  cans: can(38, 0, 84) + can(0, 64, 84) + can(76, 64, 84),
  envelope: flat('red-envelope'),
  envelopes: flat('red-envelope', 4, 40, 100, -14) + flat('red-envelope', 58, 28, 104, 10),
  ticket: flat('ticket'),
  tickets: flat('admission-tickets'),
}
