import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { withoutPlace } from './withoutPlace'

const textOf = async (file: Blob) => Buffer.from(await file.arrayBuffer()).toString('latin1')
/** Returns a part of an MP4 file: its size, its name and its content. */
const part = (name: string, content: string) => `\0\0\0${String.fromCharCode(8 + content.length)}${name}${content}`

test('only the place is removed from photos and videos', async () => {
  const photo = new Blob([readFileSync('tests/files/sideways.jpg')])
  // The GPS data of this photo takes the bytes from 0x46 to 0xaa.
  const [before, gps] = [await textOf(photo), [0x46, 0xaa] as const]
  expect(await textOf(await withoutPlace(photo))).toBe(before.replace(before.slice(...gps), '\0'.repeat(gps[1] - gps[0])))

  const place = '+31.2375+121.4750/'
  const video = (written: string) => part('ftyp', 'isom') + part('mdat', place) + part('moov', `....\xa9xyz${written}....`)
  expect(await textOf(await withoutPlace(new Blob([Buffer.from(video(place), 'latin1')])))).toBe(video('\0'.repeat(place.length)))
})
