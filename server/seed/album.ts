import type { MediaItem } from '../../src/api/records.ts'
import filmed from '../world/clips/sizes.json' with { type: 'json' }
import drawn from '../world/sizes.json' with { type: 'json' }

/** The drawn pictures, each known by its name; `scripts/draw-world.ts` draws every name that the seed mentions. */
const sizes: Partial<Record<string, number[]>> = drawn

export function picture(name: string): MediaItem {
  const [width, height] = sizes[name] ?? []
  if (!width || !height) throw new Error(`There is no picture "${name}" yet: run npx tsx scripts/draw-world.ts`)
  const mediaUrl = `/world/${name}.webp`
  return { mediaUrl, smallUrl: mediaUrl, width, height }
}

export type ClipName = keyof typeof filmed

/** The clips, which `scripts/draw-clips.ts` films, each with its cover. */
export function clip(name: ClipName): MediaItem {
  const [width = 0, height = 0] = filmed[name]
  return { mediaUrl: `/world/clips/${name}.mp4`, smallUrl: `/world/clips/${name}.webp`, width, height }
}

/** The pictures by who is on them: one animal, or several together ("buding_tangyuan"). */
const bySubject = new Map<string, string[]>()
for (const name of Object.keys(sizes)) {
  if (name.includes('avatar')) continue
  const subject = subjectOf(name)
  bySubject.set(subject, [...(bySubject.get(subject) ?? []), name])
}

/** Other pictures of the same animals as on this one, as many as there are up to `count`: first of all together, then of each. */
export function morePictures(name: string, count: number): MediaItem[] {
  const animals = subjectOf(name)
  const names = new Set([animals, ...animals.split('_')].flatMap((subject) => bySubject.get(subject) ?? []))
  names.delete(name)
  return [...names].slice(0, count).map(picture)
}

function subjectOf(name: string): string {
  return name.split('-')[0] ?? ''
}
