import { animal } from './animals.ts'
import type { Look, Mood, Pose } from './heads.ts'
import { looks, smallLooks } from './looks.ts'
import { at, both, circle, darker, path, pickFrom, type Random } from './shapes.ts'
import { smallAnimal, type SmallLook } from './smallAnimals.ts'
import type { Tone } from './tones.ts'

/** The input of a scene: its size and colours, and `cast`, which draws the picture's animals. */
interface Stage {
  w: number
  h: number
  tone: Tone
  random: Random
  /** Draws the animals on the point (x, y). A pose or mood in the picture's name replaces `pose` or `mood`. */
  cast: (x: number, y: number, size: number, pose: Pose, mood?: Mood, dress?: Dress) => string
}

export type Scene = (stage: Stage) => string

interface Dress {
  isParty?: boolean
  scarf?: string
  bow?: string
}

/** An animal of a picture. If `pose` or `mood` is set, it replaces the pose or mood of the scene. */
interface Actor {
  name: string
  pose?: Pose
  mood?: Mood
}

const animals: Partial<Record<string, Look>> = looks
const smallAnimals: Partial<Record<string, SmallLook>> = smallLooks

/** The top of the head in each pose, where a hat is drawn. */
const crowns: Record<Pose, [number, number]> = {
  sit: [0, -282],
  back: [0, -282],
  loaf: [-60, -198],
  curled: [-60, -140],
  stand: [-88, -270],
  run: [-88, -270],
  bow: [-76, -190],
  peek: [0, -134],
  bust: [0, -128],
  belly: [0, -138],
}

export function casting(actors: Actor[], random: Random): Stage['cast'] {
  return (x, y, size, pose, mood, dress = {}) => {
    const scale = actors.length > 1 ? size * (actors.length > 2 ? 0.66 : 0.8) : size
    return actors
      .map((actor, index) => {
        const offset = (index - (actors.length - 1) / 2) * 236 * scale
        const drawing = one(
          actor.name,
          actor.pose ?? (index % 2 ? beside(pose) : pose),
          actor.mood ?? mood ?? pickFrom(random, ['open', 'happy', 'open', 'right']),
          dress,
        )
        return at(x + offset, y + (index % 2 ? 10 : 0), drawing, {
          size: scale,
          isMirrored: index % 2 === 1 || (actors.length === 1 && random() > 0.6 && pose !== 'peek'),
        })
      })
      .join('')
  }
}

/** Returns the pose of an animal's neighbour. It is mostly a different pose, so that the two animals don't look the same. */
function beside(pose: Pose): Pose {
  const others: Partial<Record<Pose, Pose>> = { sit: 'loaf', loaf: 'sit', curled: 'loaf', run: 'bow', bow: 'sit', stand: 'sit' }
  return others[pose] ?? pose
}

function one(name: string, pose: Pose, mood: Mood, { isParty, scarf, bow }: Dress): string {
  const [look, smallLook] = [animals[name], smallAnimals[name]]
  if (smallLook) {
    const drawing = smallAnimal(smallLook, mood === 'happy' || mood === 'asleep' ? 'happy' : 'open')
    return pose === 'bust' ? at(0, 90, drawing, { size: 1.15 }) : drawing
  }
  if (!look) throw new Error(`Unknown animal: ${name}`)
  const dressed: Look = scarf ? { ...look, neck: { kind: 'scarf', colour: scarf } } : look
  const [x, y] = crowns[pose]
  const hat = isParty
    ? at(
        x,
        y + 6,
        path('M-34 0L0-84L34 0Q0 14-34 0Z', '#f2b63c') + path('M-24-26L-14-50L26-20L30-8Z', '#ef7f73') + circle(0, -86, 11, '#fffaf2'),
        { turn: 6 },
      )
    : ''
  const ribbon = bow
    ? at(
        x - 52,
        y + 14,
        both(path('M0 0C-14-24-38-24-42-14C-44 0-42 16-34 18C-22 20-8 10 0 0Z', bow)) + circle(0, 0, 10, darker(bow, 0.2)),
        { turn: -18, size: 0.9 },
      )
    : ''
  return animal(dressed, pose, mood) + hat + ribbon
}
