import { at, circle, fading, lighter, box, pickFrom, times, type Random } from './shapes.ts'
import { person, type Person } from './people.ts'

const [light, warm, tan] = ['#ffe3cd', '#f9d2b3', '#eebf9a']
const [black, brown, chestnut, grey] = ['#38303a', '#5f4239', '#96603f', '#d8d4d0']

/** The users of the demo data whose avatars show a person. */
export const people = {
  linxia: { style: 'bob', skin: light, hair: black, clothes: '#ee8e72' },
  achen: { style: 'short', skin: warm, hair: black, clothes: '#6e8fc4', hasGlasses: true },
  xiaoman: { style: 'bun', skin: light, hair: brown, clothes: '#7fb0a6', isLaughing: true },
  laozhou: { style: 'cap', skin: tan, hair: black, clothes: '#5d9c98', isLaughing: true },
  suyi: { style: 'long', skin: light, hair: chestnut, clothes: '#f0b27a' },
  doctorxu: { style: 'short', skin: warm, hair: brown, clothes: '#dfeeea', hasGlasses: true, isLaughing: true },
  jiangnan: { style: 'curly', skin: warm, hair: black, clothes: '#8d7fc0' },
  wangyi: { style: 'grey', skin: warm, hair: grey, clothes: '#b98763', hasGlasses: true, isLaughing: true },
  kiki: { style: 'tails', skin: light, hair: chestnut, clothes: '#f3a0b4', isLaughing: true },
  dalong: { style: 'short', skin: tan, hair: black, clothes: '#e0805c', hasBeard: true },
  moli: { style: 'long', skin: warm, hair: black, clothes: '#86ab86', hasGlasses: true },
  shiyu: { style: 'fringe', skin: light, hair: brown, clothes: '#f0b44c' },
  haozi: { style: 'cap', skin: warm, hair: brown, clothes: '#e4776b' },
  chenma: { style: 'curly', skin: light, hair: brown, clothes: '#c9708a', isLaughing: true },
  nana: { style: 'bob', skin: warm, hair: chestnut, clothes: '#6fa8a6', isLaughing: true },
  fangfang: { style: 'bun', skin: warm, hair: black, clothes: '#f2c14e', hasGlasses: true },
} satisfies Record<string, Person>

const grounds: [string, ...string[]] = ['#bcd9cd', '#f6d5ba', '#c9d6ec', '#f0cfd3', '#f7e3ae', '#d9cfea', '#cfe3c2', '#bfe0e6']

/** Puts a drawing on a coloured square of 240 by 240, for an avatar. The drawing's middle should be at about (120, 120). */
export function badge(drawing: string, random: Random): string {
  const ground = pickFrom(random, grounds)
  return (
    fading([lighter(ground, 0.3), ground], (fill) => box(0, 0, 240, 240, fill)) +
    (random() > 0.5
      ? circle(120, 118, 92, lighter(ground, 0.4))
      : times(5, (index) => circle(40 + index * 44, index % 2 ? 30 : 60, 13, lighter(ground, 0.5)))) +
    drawing
  )
}

export const portrait = (look: Person, random: Random) => badge(at(120, 128, person(look), { size: 0.86 }), random)
