import type { PosterInit } from '@/composables/openPoster'
import { t } from '@/i18n'
import { drawQrCode } from '@/platform/qrCodes'

/** All lengths are pixels of a poster that is as wide as the screen. */
const margin = 30
const top = 40
const headHeight = 100
const cardStart = top + headHeight
const padding = 16
const textSize = 16
const lineHeight = 24
const gap = 20

interface Poster {
  pen: CanvasRenderingContext2D
  info: PosterInit
  avatar?: HTMLImageElement
  picture?: HTMLImageElement
  code?: HTMLImageElement
  lines: string[]
  width: number
  height: number
  pictureHeight: number
  bodyHeight: number
  codeSide: number
}

/** Draws a post as one long picture: a card with its author, its picture and all of its text, and the code that leads to it. */
export async function drawPoster(info: PosterInit, width: number): Promise<Blob> {
  const [avatar, picture, code] = await Promise.all([load(info.avatar), load(info.img), loadCode(info)])
  const canvas = document.createElement('canvas')
  const pen = canvas.getContext('2d')
  if (!pen) throw new Error('This phone can not draw')

  setFont(pen, textSize)
  const room = width - 2 * (margin + padding)
  const lines = cutLines(info.content, (text) => pen.measureText(text).width <= room)
  const pictureHeight = picture ? ((width - 2 * margin) * picture.naturalHeight) / picture.naturalWidth : 0
  const bodyHeight = pictureHeight + 20 + lineHeight * lines.length + 26
  const codeSide = 0.22 * width
  const height = cardStart + bodyHeight + gap + codeSide + gap
  const poster = { pen, info, avatar, picture, code, lines, width, height, pictureHeight, bodyHeight, codeSide }

  // A phone that has too little memory for a sharp picture may have enough for a plainer one.
  for (const density of [3, 2, 1]) {
    canvas.width = Math.round(width * density)
    canvas.height = Math.round(height * density)
    pen.scale(density, density)
    for (const draw of [drawBg, drawHead, drawBody, drawFoot]) draw(poster)
    const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.92))
    if (file) return file
  }
  throw new Error('导出失败,可能是内存不足')
}

function drawBg({ pen, width, height, bodyHeight }: Poster) {
  fill(pen, '#fcfcfc', () => pen.rect(0, 0, width, height + 1))
  fill(pen, '#ff9cbc', () => pen.arc(Math.round(width / 2), Math.round((-2 * width) / 3), width, 0, Math.PI))
  fill(pen, '#fff', () => pen.roundRect(margin, top, width - 2 * margin, headHeight + bodyHeight, [50, 5, 5, 5]))
}

function drawHead({ pen, info, avatar, width }: Poster) {
  const circle = () => pen.arc(80, 90, 30, 0, 2 * Math.PI)
  fill(pen, '#eee', circle)
  if (avatar) {
    pen.save()
    pen.beginPath()
    circle()
    pen.clip()
    const scale = 60 / Math.min(avatar.naturalWidth, avatar.naturalHeight)
    const [w, h] = [avatar.naturalWidth * scale, avatar.naturalHeight * scale]
    pen.drawImage(avatar, 80 - w / 2, 90 - h / 2, w, h)
    pen.restore()
  }
  write(pen, info.userName, { x: 120, y: 87, size: 17, colour: '#000', room: width - 160 })
  write(pen, info.title || t('userDetail.defaultProfiles'), { x: 120, y: 108, size: 12, colour: '#666', room: width - 160 })
}

function drawBody({ pen, info, picture, lines, width, pictureHeight }: Poster) {
  if (picture) pen.drawImage(picture, margin, cardStart, width - 2 * margin, pictureHeight)
  if (picture && info.isVideo) drawPlaySign(pen, width / 2, cardStart + pictureHeight / 2)
  const start = cardStart + pictureHeight + 20 + lineHeight
  lines.forEach((line, place) => write(pen, line, { x: margin + padding, y: start + lineHeight * place, size: textSize, colour: '#474747' }))
}

function drawPlaySign(pen: CanvasRenderingContext2D, x: number, y: number) {
  const side = 15
  Object.assign(pen, { strokeStyle: '#fff', lineWidth: 2, lineJoin: 'round' })
  pen.beginPath()
  pen.arc(x, y, 2 * side, 0, 2 * Math.PI)
  pen.stroke()
  pen.lineWidth = side / 2
  const left = x - side / 4
  fill(pen, '#fff', () => {
    pen.moveTo(left, y - side / 2)
    pen.lineTo(left, y + side / 2)
    pen.lineTo(left + side * Math.sin(Math.PI / 3), y)
    pen.closePath()
  })
  pen.stroke()
}

function drawFoot({ pen, code, width, bodyHeight, codeSide }: Poster) {
  const y = cardStart + bodyHeight + gap
  const x = width - margin - codeSide
  write(pen, 'Lumeko,分享宠物的美好世界', { x: x - 10, y: y + codeSide / 2 - 6, size: 16, colour: '#000', isBold: true, isRight: true })
  write(pen, '长按识别二维码 查看精彩笔记', { x: x - 10, y: y + codeSide / 2 + 18, size: 12, colour: '#aaa', isRight: true })
  if (code) pen.drawImage(code, x, y, codeSide, codeSide)
}

function fill(pen: CanvasRenderingContext2D, colour: string, outline: () => void) {
  pen.beginPath()
  outline()
  pen.fillStyle = colour
  pen.fill()
}

interface Writing {
  x: number
  /** Where the letters stand. */
  y: number
  size: number
  colour: string
  /** A longer text ends in "...". */
  room?: number
  isBold?: boolean
  isRight?: boolean
}

function write(pen: CanvasRenderingContext2D, text: string, { x, y, size, colour, room = Infinity, isBold, isRight }: Writing) {
  setFont(pen, size, isBold)
  pen.fillStyle = colour
  pen.textAlign = isRight ? 'right' : 'left'
  pen.fillText(clip(text, (part) => pen.measureText(part).width <= room), x, y)
}

function setFont(pen: CanvasRenderingContext2D, size: number, isBold = false) {
  pen.font = `${isBold ? 'bold ' : ''}${size}px ${getComputedStyle(document.body).fontFamily}`
}

/** What people see as one letter, an emoji too. */
const lettersOf = (text: string) => Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)

export function clip(text: string, fits: (text: string) => boolean): string {
  if (fits(text)) return text
  const letters = lettersOf(text)
  while (letters.length && !fits(`${letters.join('')}...`)) letters.pop()
  return `${letters.join('')}...`
}

/** These don't begin a line: one may hang over the edge. */
const endsWords = /[，。、；：？！”’）》】…]/

/** Paragraphs stay apart, but blank lines between them go. */
export function cutLines(text: string, fits: (line: string) => boolean): string[] {
  return text.split(/[\r\n]+/).flatMap((paragraph) => {
    const lines = ['']
    for (const letter of lettersOf(paragraph)) {
      const line = lines.at(-1) ?? ''
      const hangs = fits(line) && endsWords.test(letter)
      if (line && !fits(line + letter) && !hangs) lines.push(letter)
      else lines[lines.length - 1] = line + letter
    }
    return lines
  })
}

async function load(address: string): Promise<HTMLImageElement | undefined> {
  if (!address) return
  const picture = new Image()
  // Without this, a picture from another host would make the poster unreadable.
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  return picture
}

function loadCode({ applet, link }: PosterInit) {
  return load(applet).catch(() => load(link && drawQrCode(link, { ecc: 'Q', border: 0 })))
}
