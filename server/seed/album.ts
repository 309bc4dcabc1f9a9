import type { MediaItem } from '../../src/api/records.ts'
import filmed from '../world/clips/sizes.json' with { type: 'json' }
import drawn from '../world/sizes.json' with { type: 'json' }

/** The width and height of each picture, by name. `scripts/draw-world.ts` draws all pictures whose names occur in `server/seed/`. */
const sizes: Partial<Record<string, number[]>> = drawn

export function picture(name: string): MediaItem {
  const [width, height] = sizes[name] ?? []
  if (!width || !height) throw new Error(`There is no picture "${name}" yet: run npx tsx scripts/draw-world.ts`)
  const mediaUrl = `/world/${name}.webp`
  return { mediaUrl, smallUrl: mediaUrl, width, height }
}

export type ClipName = keyof typeof filmed

/** Returns a video clip with its cover picture. `scripts/draw-clips.ts` creates the clips. */
export function clip(name: ClipName): MediaItem {
  const [width = 0, height = 0] = filmed[name]
  return { mediaUrl: `/world/clips/${name}.mp4`, smallUrl: `/world/clips/${name}.webp`, width, height }
}

/** The names of the pictures without the avatars, grouped by the part of the name before "-", such as the name of a pet. */
const bySubject = new Map<string, string[]>()
for (const name of Object.keys(sizes)) {
  if (name.includes('avatar')) continue
  const subject = subjectOf(name)
  bySubject.set(subject, [...(bySubject.get(subject) ?? []), name])
}

/** Returns up to `count` other pictures of the same pets. Pictures of all these pets together come first. */
export function morePictures(name: string, count: number): MediaItem[] {
  const animals = subjectOf(name)
  const names = new Set([animals, ...animals.split('_')].flatMap((subject) => bySubject.get(subject) ?? []))
  names.delete(name)
  return [...names].slice(0, count).map(picture)
}

function subjectOf(name: string): string {
  return name.split('-')[0] ?? ''
}
