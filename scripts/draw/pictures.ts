import { animal } from './animals.ts'
import { banners, bannerSize, startPicture } from './banners.ts'
import { gift, gifts, type GiftName } from './gifts.ts'
import { dyes, good, goods } from './goods.ts'
import type { Look, Mood, Pose } from './heads.ts'
import { looks, smallLooks } from './looks.ts'
import { pendants } from './pendants.ts'
import type { Person } from './people.ts'
import { badge, people, portrait } from './portraits.ts'
import { doors, prizes, tasks } from './rewards.ts'
import { care } from './scenes/care.ts'
import { corners } from './scenes/corners.ts'
import { feasts } from './scenes/feasts.ts'
import { green } from './scenes/green.ts'
import { home } from './scenes/home.ts'
import { small } from './scenes/small.ts'
import { streets } from './scenes/streets.ts'
import { water } from './scenes/water.ts'
import { at, between, box, pickFrom, pictureOf, randomFrom, type Picture, type Random } from './shapes.ts'
import { awning, sign, signs } from './signs.ts'
import { smallAnimal, type SmallLook } from './smallAnimals.ts'
import { casting, type Scene } from './stage.ts'
import { still, stills } from './stills.ts'
import { tones } from './tones.ts'

type Known<Value> = Partial<Record<string, Value>>
const scenes: Known<Scene> = { ...home, ...corners, ...care, ...feasts, ...small, ...green, ...water, ...streets }
const animals: Known<Look> = looks
const smallAnimals: Known<SmallLook> = smallLooks
const persons: Known<Person> = people
const posters: Known<(random: Random) => string> = banners
const poses: Pose[] = ['sit', 'loaf', 'curled', 'stand', 'run', 'bow', 'back', 'peek', 'bust', 'belly']
const moods: Mood[] = ['open', 'left', 'right', 'up', 'happy', 'asleep', 'wink', 'wide']
const shapes = { tall: [720, 960], square: [720, 720], wide: [960, 720], long: [720, 1080] } as const

const oneOf = (...records: object[]) => `(?:${records.flatMap((record) => Object.keys(record)).join('|')})`
const someone = oneOf(animals, smallAnimals)
/**
 * The patterns of picture names. The name of a scene consists of the animals, the place and optionally a pose, mood or shape:
 * "buding_chaiqi-park-wide". "buding-sofa-2" is another picture of "buding-sofa".
 */
const kinds = [
  `${someone}(?:_${someone})*-${oneOf(scenes, { avatar: '' })}`,
  `${oneOf(persons)}-avatar`,
  `still-${oneOf(stills)}`,
  `banner-${oneOf(posters)}`,
  `good-${oneOf(goods)}`,
  `shop-${someone}`,
  `sign-${oneOf(signs)}`,
  `gift-${oneOf(gifts)}`,
  `pendant-${oneOf(pendants)}`,
  `task-${oneOf(tasks)}`,
  `prize-${oneOf(prizes)}`,
  `door-${oneOf(doors)}`,
  'start',
]

/** Matches the names of pictures in a text. */
export const pictureNames = new RegExp(`(?<=['"\`\\s/])(?:${kinds.join('|')})(?:-[a-z0-9]+)*(?=['"\`\\s.])`, 'g')

export function draw(name: string): Picture {
  const random = randomFrom(name)
  const [subject = '', scene = '', ...words] = name.split('-')
  return pictureOf(...compose(subject, scene, words, random))
}

function compose(subject: string, scene: string, words: string[], random: Random): [width: number, height: number, content: string] {
  if (subject === 'start') return [900, 1500, startPicture(random)]
  if (subject === 'banner') return [...bannerSize, posters[scene]?.(random) ?? '']
  if (subject === 'good') return [720, 720, good(scene, dyes[asked(Object.keys(dyes), words) ?? ''], 720)]
  if (subject === 'shop') return [240, 240, at(0, 22, face(scene, random)) + awning()]
  if (subject === 'sign') return [240, 240, sign(scene)]
  if (subject === 'gift') return [160, 160, gift(scene as GiftName, 160)]
  if (subject === 'task') return [160, 160, tasks[scene as keyof typeof tasks]]
  if (subject === 'door') return [160, 160, doors[scene as keyof typeof doors]]
  if (subject === 'prize') return [160, 160, prizes[scene as keyof typeof prizes]]
  if (subject === 'pendant') return [240, 240, at(120, 120, pendants[scene as keyof typeof pendants])]
  if (persons[subject]) return [240, 240, portrait(persons[subject], random)]
  // A pet's avatar is larger than a person's, because circles can also use it as their cover picture.
  if (scene === 'avatar') return [480, 480, at(0, 0, face(subject, random), { size: 2 })]

  const usual = pickFrom(random, ['tall', 'tall', 'tall', 'square', 'square', 'wide', 'long'] as const)
  const [w, h] = shapes[asked(['tall', 'square', 'wide', 'long'], words) ?? usual]
  const tone = pickFrom(random, tones)
  if (subject === 'still') return [w, h, still(scene, w, h, tone, random)]

  const actors = subject.split('_').map((name) => ({ name, pose: asked(poses, words), mood: asked(moods, words) }))
  const drawing = scenes[scene]?.({ w, h, tone, random, cast: casting(actors, random) }) ?? ''
  return [w, h, filmed(drawing, w, h, scene, random)]
}

function asked<Word extends string>(known: readonly Word[], words: string[]): Word | undefined {
  return known.find((word) => words.includes(word))
}

/** Varies zoom, direction and light, so that two pictures of the same scene look different. */
function filmed(drawing: string, width: number, height: number, scene: string, random: Random): string {
  const zoom = scene === 'carpet' ? 1 : between(random, 1, 1.28)
  // The scene `newYear` contains a Chinese character, which must not be mirrored.
  const isMirrored = scene !== 'newYear' && random() > 0.5
  const light = pickFrom(random, ['', '', '#ffb066', '#8fb4ff', '#ff9fa8'])
  const left = (zoom - 1) * 0.48 * width
  const framed = at(isMirrored ? width + left : -left, -height * (zoom - 1) * 0.8, drawing, { size: zoom, isMirrored })
  return framed + (light ? box(0, 0, width, height, light, 0, 'style="mix-blend-mode:soft-light" opacity=".4"') : '')
}

/** The place and the size of small animals on an avatar. */
const seats: Record<SmallLook['kind'], [x: number, y: number, size: number]> = {
  hamster: [120, 206, 0.96],
  duck: [116, 186, 0.96],
  bird: [130, 218, 0.98],
  cavy: [122, 178, 0.74],
  hedgehog: [120, 178, 0.76],
  turtle: [122, 172, 0.7],
  fish: [112, 156, 0.76],
}

function face(name: string, random: Random): string {
  const [look, smallLook] = [animals[name], smallAnimals[name]]
  if (look) {
    const drawing = animal(look, 'bust', pickFrom(random, ['open', 'happy', 'open', 'wink']))
    return badge(look.kind === 'rabbit' ? at(120, 192, drawing, { size: 0.74 }) : at(120, 168, drawing, { size: 0.86 }), random)
  }
  if (!smallLook) throw new Error(`Unknown animal: ${name}`)
  const [x, y, size] = seats[smallLook.kind]
  return badge(at(x, y, smallAnimal(smallLook), { size }), random)
}
