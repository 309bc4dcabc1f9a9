import { lettersOf } from '@/utils/letters'

// Functions that draw pictures, for example cards with a QR code. All positions and sizes are in pixels of the original drawing, which
// `drawPicture` enlarges.

export type Pen = CanvasRenderingContext2D

/** Returns the drawing as a JPEG, enlarged three times so that it looks sharp. If the phone has too little memory, the JPEG is smaller. */
export async function drawPicture(draw: (pen: Pen) => { width: number; height: number; paint: () => void }): Promise<Blob> {
  const canvas = document.createElement('canvas')
  const pen = canvas.getContext('2d')
  if (!pen) throw new Error('The canvas has no 2D context')
  const { width, height, paint } = draw(pen)
  for (const density of [3, 2, 1]) {
    canvas.width = Math.round(width * density)
    canvas.height = Math.round(height * density)
    pen.scale(density, density)
    paint()
    const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.92))
    if (file) return file
  }
  throw new Error('导出失败,可能是内存不足')
}

export function fill(pen: Pen, colour: string, outline: () => void): void {
  pen.beginPath()
  outline()
  pen.fillStyle = colour
  pen.fill()
}

interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** Fills a box with the middle part of a picture, cut to the shape that `outline` draws. */
export function drawCover(pen: Pen, picture: HTMLImageElement, { x, y, width, height }: Box, outline: () => void): void {
  pen.save()
  pen.beginPath()
  outline()
  pen.clip()
  const scale = Math.max(width / picture.naturalWidth, height / picture.naturalHeight)
  const [w, h] = [picture.naturalWidth * scale, picture.naturalHeight * scale]
  pen.drawImage(picture, x + (width - w) / 2, y + (height - h) / 2, w, h)
  pen.restore()
}

interface Writing {
  x: number
  /** The baseline of the text. */
  y: number
  size: number
  colour: string
  /** The maximum width. A longer text is cut and ends in "...". */
  room?: number
  isBold?: boolean
  align?: CanvasTextAlign
}

export function write(pen: Pen, text: string, { x, y, size, colour, room = Infinity, isBold, align = 'left' }: Writing): void {
  setFont(pen, size, isBold)
  pen.fillStyle = colour
  pen.textAlign = align
  pen.fillText(clip(text, (part) => pen.measureText(part).width <= room), x, y)
}

export function setFont(pen: Pen, size: number, isBold = false): void {
  pen.font = `${isBold ? '600 ' : ''}${size}px ${getComputedStyle(document.body).fontFamily}`
}

export function clip(text: string, fits: (text: string) => boolean): string {
  if (fits(text)) return text
  const letters = lettersOf(text)
  while (letters.length && !fits(`${letters.join('')}...`)) letters.pop()
  return `${letters.join('')}...`
}

export async function loadPicture(address: string): Promise<HTMLImageElement | undefined> {
  if (!address) return
  const picture = new Image()
  // Without this, browsers refuse to export a drawing that contains a picture from another host.
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  return picture
}
