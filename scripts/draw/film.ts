import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import type { Picture } from './shapes.ts'
import { rate } from './tunes.ts'

/** Draws a picture in a page of the browser and returns it as an image file. */
export async function shoot(page: Page, picture: Picture, type: string, quality?: number): Promise<Buffer> {
  return Buffer.from(await page.evaluate(paint, { ...picture, type, quality }), 'base64')
}

/** Writes a video file. `draw` returns the picture for a moment between 0 (the start) and 1 (the end). Needs ffmpeg. */
export async function film(page: Page, file: string, seconds: number, draw: (moment: number) => Picture, sound?: Float32Array): Promise<void> {
  const soundFile = join(tmpdir(), `${process.pid}-${Math.random()}.f32`)
  if (sound) writeFileSync(soundFile, new Uint8Array(sound.buffer))

  const framesPerSecond = 30
  const pictures = ['-f', 'image2pipe', '-r', framesPerSecond, '-c:v', 'png', '-i', '-']
  const sounds = sound ? ['-f', 'f32le', '-ar', rate, '-ac', 1, '-i', soundFile] : []
  const colours = ['-vf', 'scale=out_color_matrix=bt709:out_range=tv', '-pix_fmt', 'yuv420p', '-colorspace', 'bt709', '-color_primaries', 'bt709', '-color_trc', 'bt709']
  const picture = ['-c:v', 'libx264', '-preset', 'veryslow', '-tune', 'animation', '-crf', 27, '-g', framesPerSecond * 2]
  const voice = sound ? ['-c:a', 'aac', '-b:a', '48k'] : []
  const order = ['-v', 'error', '-y', ...pictures, ...sounds, ...colours, ...picture, ...voice, '-map_metadata', '-1', '-movflags', '+faststart', file]
  const ffmpeg = spawn('ffmpeg', order.map(String), { stdio: ['pipe', 'inherit', 'inherit'] })
  const ended = once(ffmpeg, 'exit')
  const count = seconds * framesPerSecond
  for (let frame = 0; frame < count; frame++) {
    if (!ffmpeg.stdin.write(await shoot(page, draw(frame / count), 'image/png'))) await once(ffmpeg.stdin, 'drain')
  }
  ffmpeg.stdin.end()
  const [status] = (await ended) as [number]
  rmSync(soundFile, { force: true })
  if (status !== 0) throw new Error(`ffmpeg could not write ${file}`)
  console.log(`${file}: ${seconds} s`)
}

interface Shot extends Picture {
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
