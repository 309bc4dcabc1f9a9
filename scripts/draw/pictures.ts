import { animal } from './animals.ts'
import type { Mood, Pose } from './heads.ts'
import { banners, bannerSize, startPicture } from './banners.ts'
import { looks, smallLooks, type Name } from './looks.ts'
import { badge, people, portrait } from './portraits.ts'
import { care } from './scenes/care.ts'
import { corners } from './scenes/corners.ts'
import { feasts } from './scenes/feasts.ts'
import { green } from './scenes/green.ts'
import { home } from './scenes/home.ts'
import { small } from './scenes/small.ts'
import { streets } from './scenes/streets.ts'
import { water } from './scenes/water.ts'
import { at, between, box, pickFrom, randomFrom, startPicture as begin, type Random } from './shapes.ts'
import { smallAnimal } from './smallAnimals.ts'
import { casting, type Actor, type Scene } from './stage.ts'
import { still, stills } from './stills.ts'
import { tones } from './tones.ts'

/**
 * A picture's name says what it shows: who, where and, if it matters, how, joined by "-". Examples: "buding-sofa",
 * "buding+chaiqi-park-wide", "buding-bed-asleep", "buding-avatar", "linxia-avatar", "still-toys", "banner-winter", "start".
 * Any further word makes another picture of the same: "buding-sofa-2".
 */
const scenes: Record<string, Scene> = { ...home, ...corners, ...care, ...feasts, ...small, ...green, ...water, ...streets }
const animals: string[] = [...Object.keys(looks), ...Object.keys(smallLooks)]
const poses: string[] = ['sit', 'loaf', 'curled', 'stand', 'run', 'bow', 'back', 'peek', 'bust', 'belly'] satisfies Pose[]
const moods: string[] = ['open', 'left', 'right', 'up', 'happy', 'asleep', 'wink', 'wide'] satisfies Mood[]
const shapes: Record<string, [number, number]> = { tall: [720, 960], square: [720, 720], wide: [960, 720], long: [720, 1080] }

const oneOf = (names: string[]) => `(?:${names.join('|')})`
const who = `${oneOf(animals)}(?:\\+${oneOf(animals)})*-${oneOf([...Object.keys(scenes), 'avatar'])}`
const kinds = [who, `${oneOf(Object.keys(people))}-avatar`, `still-${oneOf(Object.keys(stills))}`, `banner-${oneOf(Object.keys(banners))}`]

/** Finds the names of pictures in a text. */
export const pictureNames = new RegExp(`(?<=['"\`\\s/])(?:${kinds.join('|')}|start)(?:-[a-z0-9]+)*(?=['"\`\\s.])`, 'g')

export interface Picture {
  width: number
  height: number
  svg: string
}

export function draw(name: string): Picture {
  begin()
  const random = randomFrom(name)
  const [subject = '', scene = '', ...words] = name.split('-')
  const [width, height, content] = compose(subject, scene, words, random)
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`
  return { width, height, svg }
}

function compose(subject: string, scene: string, words: string[], random: Random): [number, number, string] {
  if (subject === 'start') return [900, 1500, startPicture(random)]
  if (subject === 'banner') return [...bannerSize, banners[scene as keyof typeof banners](random)]
  if (scene === 'avatar')
    return [240, 240, subject in people ? portrait(people[subject as keyof typeof people], random) : face(subject as Name, random)]

  const shape = words.find((word) => word in shapes) ?? pickFrom(random, ['tall', 'tall', 'tall', 'square', 'square', 'wide', 'long'])
  const [width, height] = shapes[shape] ?? [720, 960]
  const tone = pickFrom(random, tones)
  if (subject === 'still') return [width, height, still(scene as keyof typeof stills, width, height, tone, random)]

  const pose = words.find((word) => poses.includes(word)) as Pose | undefined
  const mood = words.find((word) => moods.includes(word)) as Mood | undefined
  const actors: Actor[] = subject.split('+').map((each) => ({ name: each as Name, pose, mood }))
  const drawing = scenes[scene]?.({ w: width, h: height, tone, random, cast: casting(actors, random) }) ?? ''
  return [width, height, filmed(drawing, width, height, scene, random)]
}

/** Every photographer stands somewhere else, and the light of every day is another. */
function filmed(drawing: string, width: number, height: number, scene: string, random: Random): string {
  const zoom = scene === 'carpet' ? 1 : between(random, 1, 1.28)
  // Writing can't be mirrored.
  const isMirrored = scene !== 'newYear' && random() > 0.5
  const light = pickFrom(random, ['', '', '#ffb066', '#8fb4ff', '#ff9fa8'])
  const framed = at(isMirrored ? width * (1 + (zoom - 1) * 0.48) : -width * (zoom - 1) * 0.48, -height * (zoom - 1) * 0.8, drawing, {
    size: zoom,
    isMirrored,
  })
  return framed + (light ? box(0, 0, width, height, light, 0, 'style="mix-blend-mode:soft-light" opacity=".4"') : '')
}

function face(name: Name, random: Random): string {
  if (name in smallLooks) {
    const look = smallLooks[name as keyof typeof smallLooks]
    const [x, y, size] = {
      hamster: [120, 206, 0.96],
      duck: [116, 186, 0.96],
      bird: [130, 218, 0.98],
      cavy: [122, 178, 0.74],
      hedgehog: [120, 178, 0.76],
      turtle: [122, 172, 0.7],
      fish: [112, 156, 0.76],
    }[look.kind] as [number, number, number]
    return badge(at(x, y, smallAnimal(look), { size }), random)
  }
  const look = looks[name as keyof typeof looks]
  const isRabbit = look.kind === 'rabbit'
  return badge(
    at(120, isRabbit ? 192 : 168, animal(look, 'bust', pickFrom(random, ['open', 'happy', 'open', 'wink'])), {
      size: isRabbit ? 0.74 : 0.86,
    }),
    random,
  )
}
