import { spawnSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'
import { dirname } from 'node:path'
import { strike } from './strike.mjs'

// Makes the app's short sounds, which are stored in the repository. Needs ffmpeg. Run it as `node scripts/make-sounds.mjs`.

/** Samples per second. */
const rate = 44_100

/** `length` is in seconds. A note is [start in seconds, pitch in hertz, how long it rings in seconds, volume]. */
const sounds = {
  // A new message: two soft notes.
  'static/voice/news.mp3': { length: 0.7, notes: [[0, 880, 0.16, 0.8], [0.1, 1318.5, 0.22, 0.9]] },
  // The ringtone of a call: a phrase is played twice, followed by a pause.
  'static/voice/bell.mp3': { length: 3, notes: [0, 0.72].flatMap((start) => phrase(start)) },
  // A gift: rising chimes.
  'static/assets/voice/gifts.mp3': {
    length: 1.9,
    notes: [523.3, 659.3, 784, 1046.5, 1318.5, 1568, 2093].map((pitch, step) => [step * 0.075, pitch, 0.3 + step * 0.05, 0.55]),
  },
}

function phrase(start) {
  return [659.3, 830.6, 987.8, 830.6].map((pitch, step) => [start + step * 0.15, pitch, 0.28, 0.7])
}

for (const [name, { length, notes }] of Object.entries(sounds)) {
  const samples = Float32Array.from({ length: length * rate }, (_, index) => {
    const time = index / rate
    const fadeOut = Math.min(1, (length - time) / 0.05)
    return 0.4 * fadeOut * notes.reduce((sum, [start, pitch, ring, volume]) => sum + volume * strike(time - start, pitch, ring), 0)
  })
  const file = `public/${name}`
  mkdirSync(dirname(file), { recursive: true })
  const format = ['-f', 'f32le', '-ar', String(rate), '-ac', '1', '-i', '-']
  const { status } = spawnSync('ffmpeg', ['-v', 'error', '-y', ...format, '-b:a', '64k', '-map_metadata', '-1', file], {
    input: Buffer.from(samples.buffer),
    stdio: ['pipe', 'inherit', 'inherit'],
  })
  if (status !== 0) throw new Error(`ffmpeg could not write ${file}`)
}
