import { strike } from '../strike.mjs'
import type { ClipName } from './clips.ts'
import { between, randomFrom, type Random } from './shapes.ts'

/** Samples per second. */
export const rate = 32_000

/** The sound of a clip: notes of a wooden instrument and, in most clips, sounds of the place. It can be repeated without a break. */
interface Tune {
  /** The high notes, in equal steps over the whole clip; "." is a pause. `low` has the same format. */
  high: string
  low: string
  place: (length: number, random: Random) => Float32Array
}

const tunes: Record<ClipName, Tune> = {
  wand: { high: 'E5 . G5 A5 . G5 E5 . D5 . E5 G5 C6 . A5 G5', low: 'C3 . G3 . A2 . E3 . F2 . C3 . G2 . G3 .', place: silence },
  run: { high: 'G5 E5 G5 . A5 G5 E5 . G5 E5 D5 E5 C5 . D5 .', low: 'C3 G3 C3 G3 F2 C3 F2 C3 A2 E3 A2 E3 G2 D3 G2 D3', place: birds },
  tank: { high: 'A4 . . E5 . . C5 . . B4 . . G4 . . D5 . . B4 . . E5 . .', low: 'A2 . . . . . F2 . . . . . C3 . . . . . E2 . . . . .', place: bubbles },
  snow: { high: 'C6 . B5 . G5 . . . A5 . G5 . E5 . . G5 . C6 . .', low: 'A2 . . . . E3 . . . . F2 . . . . G2 . . . .', place: wind },
  pond: { high: 'D5 F5 A5 . G5 . F5 . E5 G5 B5 . A5 . . .', low: 'D3 . A3 . D3 . A3 . C3 . G3 . A2 . E3 .', place: waves },
  munch: { high: 'C5 . D5 E5 . G5 . E5 . D5 C5 . A4 . C5 . G4 . . .', low: 'C3 . . . G2 . . . A2 . . . F2 . . . G2 . . .', place: crunches },
  dance: { high: 'G5 . G5 A5 B5 . G5 . E5 . G5 . D5 E5 G5 .', low: 'G2 D3 G3 D3 E2 B2 E3 B2 C3 G3 C3 G3 D3 A3 D3 A3', place: birds },
  rain: { high: 'E5 . . B4 . . G4 . . . F#5 . . D5 . . A4 . . .', low: 'E2 . . . . B2 . . . . D3 . . . . A2 . . . .', place: drizzle },
  float: { high: 'E5 . C#5 . A4 . . B4 C#5 . E5 . F#5 . E5 . C#5 . B4 . A4 . . .', low: 'A2 . . E3 . . D3 . . A3 . . F#2 . . C#3 . . E2 . . B2 . .', place: waves },
  wheel: { high: 'C5 E5 G5 E5 C5 E5 A5 E5 D5 F5 A5 F5 B4 D5 G5 D5', low: 'C3 . C3 . A2 . A2 . F2 . F2 . G2 . G2 .', place: silence },
}

export function soundOf(name: ClipName, seconds: number): Float32Array {
  const { high, low, place } = tunes[name]
  const samples = place(seconds * rate, randomFrom(name))
  play(samples, high, 0.2, 0.34)
  play(samples, low, 0.24, 0.5)
  return samples
}

/** Adds notes to the samples. A note that rings beyond the end of the clip continues at the beginning, because the clip is repeated. */
function play(samples: Float32Array, notes: string, volume: number, ring: number): void {
  const steps = notes.split(' ')
  steps.forEach((note, index) => {
    const pitch = pitchOf(note)
    if (!pitch) return
    const start = Math.round((index / steps.length) * samples.length)
    for (let sample = 0; sample < rate * 1.6; sample++) {
      const place = (start + sample) % samples.length
      samples[place] = (samples[place] ?? 0) + volume * strike(sample / rate, pitch, ring)
    }
  })
}

/** Returns the frequency of a note in hertz, such as 440 for "A4", or undefined for a pause. */
function pitchOf(note: string): number | undefined {
  const [, letter = '', sharp, octave] = /^([A-G])(#?)(\d)$/.exec(note) ?? []
  if (!octave) return
  const halfTones = { C: -9, D: -7, E: -5, F: -4, G: -2, A: 0, B: 2 }[letter] ?? 0
  return 440 * 2 ** (Number(octave) - 4 + (halfTones + (sharp ? 1 : 0)) / 12)
}

function silence(length: number): Float32Array {
  return new Float32Array(length)
}

/** Returns noise without its high frequencies. `softness` is a number from 0 (the noise doesn't change) to 1. */
function noise(length: number, random: Random, softness: number, volume: (share: number) => number): Float32Array {
  const samples = Float32Array.from({ length }, () => random() * 2 - 1)
  let last = 0
  // The second round starts with the last value of the first round, so that the sound can be repeated without a click.
  for (let round = 0; round < 2; round++) {
    for (let index = 0; index < length; index++) {
      last = softness * last + (1 - softness) * (samples[index] ?? 0)
      if (round) samples[index] = last * volume(index / length)
    }
  }
  return samples
}

const swell = (share: number, rounds: number) => 0.6 + 0.4 * Math.sin(share * rounds * Math.PI * 2)

function waves(length: number, random: Random): Float32Array {
  return noise(length, random, 0.93, (share) => 0.34 * swell(share, 2))
}

function wind(length: number, random: Random): Float32Array {
  return noise(length, random, 0.985, (share) => 0.8 * swell(share, 1))
}

function drizzle(length: number, random: Random): Float32Array {
  const samples = noise(length, random, 0.5, () => 0.05)
  for (let drop = 0; drop < 60; drop++) tone(samples, random(), 0.03, between(random, 900, 2600), 0.9, 0.05)
  return samples
}

function birds(length: number, random: Random): Float32Array {
  const samples = silence(length)
  for (const start of [0.08, 0.12, 0.16, 0.55, 0.6, 0.82]) tone(samples, start, 0.07, between(random, 2600, 3600), 1.25, 0.045)
  return samples
}

function bubbles(length: number, random: Random): Float32Array {
  const samples = noise(length, random, 0.97, (share) => 0.3 * swell(share, 1))
  for (let bubble = 0; bubble < 16; bubble++) tone(samples, random(), 0.05, between(random, 380, 800), 1.7, 0.09)
  return samples
}

/** The sound of chewing, in time with the rabbit's mouth in the clip. */
function crunches(length: number, random: Random): Float32Array {
  return noise(length, random, 0.4, (share) => (share > 0.08 && share < 0.86 ? 0.16 * Math.max(0, Math.sin(share * 26 * Math.PI * 2)) ** 6 : 0))
}

/** Adds a short whistle. During the whistle, the pitch changes to `rise` times its first value. */
function tone(samples: Float32Array, start: number, seconds: number, pitch: number, rise: number, volume: number): void {
  const length = seconds * rate
  let angle = 0
  for (let index = 0; index < length; index++) {
    const share = index / length
    angle += (2 * Math.PI * pitch * (1 + (rise - 1) * share)) / rate
    const place = (Math.round(start * samples.length) + index) % samples.length
    samples[place] = (samples[place] ?? 0) + volume * Math.sin(angle) * Math.sin(share * Math.PI)
  }
}
