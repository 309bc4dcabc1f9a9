/**
 * The size of a picture, video or sticker in a message. Lengths in this file are in units of 0.01 rem. The app is 750 units wide. The message
 * itself contains the size in pixels: one pixel counts as one unit.
 */
export interface Box {
  width: number
  height: number
}

/**
 * Returns the size of a picture or video in an open chat. Pictures below 100 × 100 keep their size. All others are scaled: upright pictures
 * to a height of 400, the rest to a width of 360.
 */
export function pictureBox({ width, height }: Partial<Box>): Box {
  const [w, h] = [Number(width) || 0, Number(height) || 0]
  if (w && h && w < 100 && h < 100) return { width: w, height: h }
  const ratio = w && h ? w / h : 1
  return ratio < 1 ? { width: Math.max(400 * ratio, 110), height: 400 } : { width: 360, height: Math.max(360 / ratio, 110) }
}

/** The maximum height of a picture in the chat history. Without a limit, a message that contains a wrong size could fill many screens. */
const longestRecord = 1200

/** Returns the size of a picture or video in the chat history and in search results. */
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

/** Returns the width of a voice message. It grows with the duration, up to 60 seconds. */
export function voiceWidth(seconds: number): number {
  return 76 + Math.sqrt(Math.min(60, seconds)) * (300 / Math.sqrt(60))
}

/** Returns the size of a file as text, such as "1.5K". */
export function fileSize(bytes: number): string {
  const unit = [['G', 2 ** 30] as const, ['M', 2 ** 20] as const, ['K', 2 ** 10] as const].find(([, size]) => bytes > size)
  return unit ? `${Number((bytes / unit[1]).toFixed(1))}${unit[0]}` : `${bytes}B`
}

const grounds = ['#bdb18f', '#8fa5bb', '#9ab794', '#88b7b7', '#9abdac', '#a299be', '#bdb18f', '#bf9999', '#c8a593']
/** Returns a random background colour, which is visible until the picture is loaded. */
export const anyGround = () => grounds[Math.floor(Math.random() * grounds.length)]
