import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium, type Page } from '@playwright/test'
import { findChromium } from './chromium.mjs'
import { clips, drawClip, type ClipName } from './draw/clips.ts'
import { rate, soundOf } from './draw/tunes.ts'

/**
 * Films the moving scenes and keeps each as a clip with sound and a cover, which is its first picture. Needs ffmpeg.
 * Run it as `npx tsx scripts/draw-clips.ts`, with names for these alone.
 */
const folder = fileURLToPath(new URL('../server/world/clips/', import.meta.url))
const framesPerSecond = 30
const known = Object.keys(clips) as ClipName[]
const names = process.argv.length > 2 ? known.filter((name) => process.argv.includes(name)) : known

mkdirSync(folder, { recursive: true })
const browser = await chromium.launch({ executablePath: findChromium() })
await Promise.all(names.map(async (name) => film(await browser.newPage(), name)))
await browser.close()

const sizes = known.map((name) => `  "${name}": [${clips[name].width}, ${clips[name].height}]`)
writeFileSync(`${folder}sizes.json`, `{\n${sizes.join(',\n')}\n}\n`)

async function film(page: Page, name: ClipName): Promise<void> {
  const { width, height, seconds } = clips[name]
  const shoot = async (moment: number, type: string, quality?: number) =>
    Buffer.from(await page.evaluate(paint, { svg: drawClip(name, moment), width, height, type, quality }), 'base64')

  writeFileSync(`${folder}${name}.webp`, await shoot(0, 'image/webp', 0.8))
  const sound = join(tmpdir(), `${name}-${process.pid}.f32`)
  writeFileSync(sound, new Uint8Array(soundOf(name, seconds).buffer))

  const pictures = ['-f', 'image2pipe', '-r', framesPerSecond, '-c:v', 'png', '-i', '-']
  const colours = ['-vf', 'scale=out_color_matrix=bt709:out_range=tv', '-pix_fmt', 'yuv420p', '-colorspace', 'bt709', '-color_primaries', 'bt709', '-color_trc', 'bt709']
  const picture = ['-c:v', 'libx264', '-preset', 'veryslow', '-tune', 'animation', '-crf', 27, '-g', framesPerSecond * 2]
  const voice = ['-c:a', 'aac', '-b:a', '48k']
  const result = ['-map_metadata', '-1', '-movflags', '+faststart', `${folder}${name}.mp4`]
  const order = ['-v', 'error', '-y', ...pictures, '-f', 'f32le', '-ar', rate, '-ac', 1, '-i', sound, ...colours, ...picture, ...voice, ...result]
  const ffmpeg = spawn('ffmpeg', order.map(String), { stdio: ['pipe', 'inherit', 'inherit'] })
  const ended = once(ffmpeg, 'exit')
  const count = seconds * framesPerSecond
  for (let frame = 0; frame < count; frame++) {
    if (!ffmpeg.stdin.write(await shoot(frame / count, 'image/png'))) await once(ffmpeg.stdin, 'drain')
  }
  ffmpeg.stdin.end()
  const [status] = (await ended) as [number]
  rmSync(sound)
  if (status !== 0) throw new Error(`${name} was not filmed`)
  console.log(`${name}: ${seconds} s`)
}

interface Shot {
  svg: string
  width: number
  height: number
  type: string
  quality?: number
}

async function paint({ svg, width, height, type, quality }: Shot): Promise<string> {
  const image = new Image(width, height)
  image.src = 'data:image/svg+xml,' + encodeURIComponent(svg)
  await image.decode()
  const canvas = new OffscreenCanvas(width, height)
  canvas.getContext('2d')?.drawImage(image, 0, 0, width, height)
  const file = await canvas.convertToBlob({ type, quality })
  const address = await new Promise<string>((resolve) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.readAsDataURL(file)
  })
  return address.slice(address.indexOf(',') + 1)
}
