/** The boxes and texts of messages. Lengths are layout units, of which the screen is 750 wide. */
export interface Box {
  width: number
  height: number
}

/** A picture's or a video's box in a room: as large as it is when it is small, else within limits. */
export function pictureBox({ width, height }: Partial<Box>): Box {
  const [w, h] = [Number(width) || 0, Number(height) || 0]
  if (w && h && w < 100 && h < 100) return { width: w, height: h }
  const ratio = w && h ? w / h : 1
  return ratio < 1 ? { width: Math.max(400 * ratio, 110), height: 400 } : { width: 360, height: Math.max(360 / ratio, 110) }
}

/** The greatest height of a picture in the records. A longer one, or one that only claims to be, is cut off. */
const longestRecord = 1200

/** In the records, where it may be wider. */
export function recordBox({ width, height }: Partial<Box>): Box {
  const [w, h] = [Number(width) || 0, Number(height) || 0]
  if (!w || !h) return { width: 400, height: 400 }
  const shrink = Math.min(1, 400 / w)
  return { width: w * shrink, height: Math.min(h * shrink, longestRecord) }
}

export function faceBox({ width, height }: Partial<Box>): Box {
  const [w, h] = [Number(width) || 300, Number(height) || 300]
  const shrink = Math.min(1, 300 / Math.max(w, h))
  return { width: w * shrink, height: h * shrink }
}

export const boxStyle = ({ width, height }: Box) => ({ width: `${width / 100}rem`, height: `${height / 100}rem` })

/** A voice message grows with its length, up to a minute. */
export function voiceWidth(seconds: number): number {
  return 76 + Math.sqrt(Math.min(60, seconds)) * (300 / Math.sqrt(60))
}

/** "1.5K". */
export function fileSize(bytes: number): string {
  const unit = [['G', 2 ** 30] as const, ['M', 2 ** 20] as const, ['K', 2 ** 10] as const].find(([, size]) => bytes > size)
  return unit ? `${Number((bytes / unit[1]).toFixed(1))}${unit[0]}` : `${bytes}B`
}

const grounds = ['#bdb18f', '#8fa5bb', '#9ab794', '#88b7b7', '#9abdac', '#a299be', '#bdb18f', '#bf9999', '#c8a593']
/** What a picture's box shows until the picture is there. */
export const anyGround = () => grounds[Math.floor(Math.random() * grounds.length)]
