import {
  BlobSource,
  BufferTarget,
  canEncodeAudio,
  CanvasSink,
  Conversion,
  Input,
  MATROSKA,
  MP4,
  Mp4OutputFormat,
  Output,
  QTFF,
  Quality,
  WEBM,
  type InputVideoTrack,
  type VideoSample,
} from 'mediabunny'
import type { Shrinking } from './videos'

type Order = { video: Blob; wishes: Shrinking } | { video: Blob; second: number; maxWidth: number } | { sound: Blob }

addEventListener('message', ({ data }: MessageEvent<Order>) => {
  work(data).then(
    (file) => postMessage({ file }),
    (error: unknown) => postMessage({ error: String(error) }),
  )
})

function work(order: Order): Promise<Blob | undefined> {
  if ('sound' in order) return convertSound(order.sound)
  return 'wishes' in order ? shrink(order.video, order.wishes) : drawFrame(order.video, order.second, order.maxWidth)
}

function open(file: Blob): Input {
  return new Input({ formats: [MP4, QTFF, WEBM, MATROSKA], source: new BlobSource(file) })
}

async function learnAac(): Promise<void> {
  if (await canEncodeAudio('aac')) return
  const { registerAacEncoder } = await import('@mediabunny/aac-encoder')
  registerAacEncoder()
}

/** Converts a recording to AAC. One channel and a low bitrate are enough for speech. */
async function convertSound(sound: Blob): Promise<Blob> {
  await learnAac()
  const target = new BufferTarget()
  const output = new Output({ format: new Mp4OutputFormat({ fastStart: 'in-memory' }), target })
  const conversion = await Conversion.init({ input: open(sound), output, audio: { codec: 'aac', numberOfChannels: 1, quality: new Quality({ bitrate: 32_000 }) } })
  await conversion.execute()
  return new Blob([target.buffer ?? ''], { type: 'audio/mp4' })
}

async function shrink(video: Blob, { maxWidth, bitrate, keptBelow }: Shrinking): Promise<Blob | undefined> {
  const input = open(video)
  const picture = await input.getPrimaryVideoTrack()
  const sound = await input.getPrimaryAudioTrack()
  if (!picture) throw new Error('The file contains no video track')
  const isBright = await picture.hasHighDynamicRange()
  if (video.size < keptBelow && !isBright) return

  if (sound && (await sound.getCodec()) !== 'aac') await learnAac()
  const ownBitrate = (video.size * 8) / (await input.computeDuration())
  const target = new BufferTarget()
  const conversion = await Conversion.init({
    input,
    output: new Output({ format: new Mp4OutputFormat({ fastStart: 'in-memory' }), target }),
    tracks: 'primary',
    video: {
      ...(await sizeWithin(picture, maxWidth)),
      codec: 'avc',
      quality: new Quality({ bitrate: Math.min(bitrate, ownBitrate) }),
      process: isBright ? dim : undefined,
    },
    // Copies AAC sound without encoding it again, because older iPhones don't play sound that a browser has encoded.
    audio: { codec: 'aac' },
  })
  // If this browser can't convert a track, the conversion leaves the track out. The app then uses the original file instead.
  const isWhole = [picture, sound].every((track) => !track || conversion.utilizedTracks.includes(track))
  if (!isWhole) return
  conversion.onProgress = (part) => postMessage({ part })
  await conversion.execute()
  return new Blob([target.buffer ?? ''], { type: 'video/mp4' })
}

/** Converts HDR colours to colours that every screen can show, by drawing the frame on a canvas. */
function dim(frame: VideoSample): OffscreenCanvas {
  const canvas = new OffscreenCanvas(frame.displayWidth, frame.displayHeight)
  const context = canvas.getContext('2d')
  if (context) frame.draw(context, 0, 0)
  return canvas
}

async function drawFrame(video: Blob, second: number, maxWidth: number): Promise<Blob> {
  const picture = await open(video).getPrimaryVideoTrack()
  if (!picture) throw new Error('The file contains no video track')
  const sink = new CanvasSink(picture, await sizeWithin(picture, maxWidth))
  const first = await picture.getFirstTimestamp()
  const frame = await sink.getCanvas(Math.max(second, first))
  if (!(frame?.canvas instanceof OffscreenCanvas)) throw new Error('The video has no frame at this time')
  return frame.canvas.convertToBlob({ type: 'image/jpeg', quality: 0.85 })
}

/** Returns the size of the video, reduced to `maxWidth`. The width and height are rounded to even numbers, because H.264 needs them. */
async function sizeWithin(picture: InputVideoTrack, maxWidth: number) {
  const [ownWidth, ownHeight] = [await picture.getDisplayWidth(), await picture.getDisplayHeight()]
  const width = Math.min(ownWidth, maxWidth)
  return { width: even(width), height: even((ownHeight * width) / ownWidth), fit: 'fill' } as const
}

function even(length: number): number {
  return Math.max(2, Math.floor(length / 2) * 2)
}
