import { deflateSync } from 'node:zlib'

/** The content of an animation file. `writeSvga` converts it to the format SVGA 2, which is a compressed protobuf. */
interface Movie {
  width: number
  height: number
  framesPerSecond: number
  /** PNG files by name. */
  pictures: Record<string, Buffer>
  sprites: Sprite[]
}

/** A moving picture. In frames that are `undefined`, the picture is hidden. */
export interface Sprite {
  picture: string
  /** Width and height of the picture. */
  side: number
  frames: (Place | undefined)[]
}

/** A sprite in one frame. `x` and `y` are its centre, `size` 1 is the original size, and `turn` is in degrees. */
export interface Place {
  x: number
  y: number
  size?: number
  turn?: number
  alpha?: number
}

export function writeSvga({ width, height, framesPerSecond, pictures, sprites }: Movie): Buffer {
  const count = Math.max(...sprites.map(({ frames }) => frames.length))
  return deflateSync(
    Buffer.concat([
      text(1, '2.0.0'),
      record(2, float(1, width), float(2, height), whole(3, framesPerSecond), whole(4, count)),
      ...Object.entries(pictures).map(([name, file]) => record(3, text(1, name), bytes(2, file))),
      ...sprites.map(({ picture, side, frames }) => record(4, text(1, picture), ...frames.map((place) => record(2, ...(place ? frameOf(place, side) : []))))),
    ]),
    { level: 9 },
  )
}

function frameOf({ x, y, size = 1, turn = 0, alpha = 1 }: Place, side: number): Buffer[] {
  const [cos, sin] = [Math.cos((turn * Math.PI) / 180) * size, Math.sin((turn * Math.PI) / 180) * size]
  // The file stores the place of a sprite's upper left corner, not of its centre.
  const half = side / 2
  const matrix = [cos, sin, -sin, cos].map((value) => Math.round(value * 256) / 256)
  const corner = [x - half * (cos - sin), y - half * (sin + cos)].map(Math.round)
  return [float(1, Math.round(alpha * 64) / 64), record(2, float(3, side), float(4, side)), record(3, ...[...matrix, ...corner].map((value, index) => float(index + 1, value)))]
}

function varint(value: number): number[] {
  return value > 127 ? [(value & 127) | 128, ...varint(value >>> 7)] : [value]
}

const bytes = (field: number, content: Buffer) => Buffer.concat([Buffer.from([(field << 3) | 2, ...varint(content.length)]), content])
const text = (field: number, content: string) => bytes(field, Buffer.from(content))
const record = (field: number, ...fields: Buffer[]) => bytes(field, Buffer.concat(fields))
const whole = (field: number, value: number) => Buffer.from([field << 3, ...varint(value)])
function float(field: number, value: number): Buffer {
  const content = Buffer.from([(field << 3) | 5, 0, 0, 0, 0])
  content.writeFloatLE(value, 1)
  return content
}
