import type { PosterInit } from '@/composables/poster'
import { t } from '@/i18n'
import { drawCover, drawPicture, fill, loadPicture, setFont, write, type Pen } from '@/media/drawing'
import { drawQrCode } from '@/platform/qrCodes'
import { emoji2tag } from '@/utils/emoji'
import { lettersOf } from '@/utils/letters'

/** All lengths in this file are in pixels. The poster is as wide as the screen. */
const margin = 30
const top = 40
const headHeight = 100
const cardStart = top + headHeight
const padding = 16
const textSize = 16
const lineHeight = 24
const gap = 20
/** A space as wide as a Chinese character. It replaces an emoji in the text, and the emoji's picture is drawn over it. */
const emojiPlace = '\u2003'

interface Poster {
  pen: Pen
  info: PosterInit
  avatar?: HTMLImageElement
  picture?: HTMLImageElement
  code?: HTMLImageElement
  lines: string[]
  /** The pictures of the emoji, in reading order. */
  emoji: (HTMLImageElement | undefined)[]
  width: number
  height: number
  pictureHeight: number
  bodyHeight: number
  codeSide: number
}

/** Draws a post as one long picture, with a scannable code that opens the post. */
export async function drawPoster(info: PosterInit, width: number): Promise<Blob> {
  const words = emoji2tag(info.content.replaceAll(emojiPlace, ' '))
  const text = words.map((word) => (word.tag === 'emoji' ? emojiPlace : word.content)).join('')
  const [avatar, picture, code, ...emoji] = await Promise.all([
    loadPicture(info.avatar), loadPicture(info.img), loadCode(info),
    ...words.flatMap((word) => (word.tag === 'emoji' ? loadPicture(word.src) : [])),
  ])

  return drawPicture((pen) => {
    setFont(pen, textSize)
    const room = width - 2 * (margin + padding)
    const lines = cutLines(text, (line) => pen.measureText(line).width <= room)
    const pictureHeight = picture ? ((width - 2 * margin) * picture.naturalHeight) / picture.naturalWidth : 0
    const bodyHeight = pictureHeight + 20 + lineHeight * lines.length + 26
    const codeSide = 0.22 * width
    const height = cardStart + bodyHeight + gap + codeSide + gap
    const poster = { pen, info, avatar, picture, code, lines, emoji, width, height, pictureHeight, bodyHeight, codeSide }
    return { width, height, paint: () => [drawBg, drawHead, drawBody, drawFoot].forEach((draw) => draw(poster)) }
  })
}

function drawBg({ pen, width, height, bodyHeight }: Poster) {
  fill(pen, '#fcfcfc', () => pen.rect(0, 0, width, height + 1))
  fill(pen, '#ff9cbc', () => pen.arc(Math.round(width / 2), Math.round((-2 * width) / 3), width, 0, Math.PI))
  fill(pen, '#fff', () => pen.roundRect(margin, top, width - 2 * margin, headHeight + bodyHeight, [50, 5, 5, 5]))
}

function drawHead({ pen, info, avatar, width }: Poster) {
  const circle = () => pen.arc(80, 90, 30, 0, 2 * Math.PI)
  fill(pen, '#eee', circle)
  if (avatar) drawCover(pen, avatar, { x: 50, y: 60, width: 60, height: 60 }, circle)
  write(pen, info.userName, { x: 120, y: 87, size: 17, colour: '#000', room: width - 160 })
  write(pen, info.title || t('userDetail.defaultProfiles'), { x: 120, y: 108, size: 12, colour: '#666', room: width - 160 })
}

function drawBody({ pen, info, picture, lines, emoji, width, pictureHeight }: Poster) {
  if (picture) pen.drawImage(picture, margin, cardStart, width - 2 * margin, pictureHeight)
  if (picture && info.isVideo) drawPlaySign(pen, width / 2, cardStart + pictureHeight / 2)
  const start = cardStart + pictureHeight + 20 + lineHeight
  const x = margin + padding
  const pictures = emoji.values()
  lines.forEach((line, place) => {
    const y = start + lineHeight * place
    write(pen, line, { x, y, size: textSize, colour: '#474747' })
    for (const { index } of line.matchAll(new RegExp(emojiPlace, 'g'))) {
      const { value } = pictures.next()
      if (value) pen.drawImage(value, x + pen.measureText(line.slice(0, index)).width, y - 0.85 * textSize, textSize, textSize)
    }
  })
}

function drawPlaySign(pen: Pen, x: number, y: number) {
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
  write(pen, 'Lumeko,分享宠物的美好世界', { x: x - 10, y: y + codeSide / 2 - 6, size: 16, colour: '#000', isBold: true, align: 'right' })
  write(pen, '长按识别二维码 查看精彩笔记', { x: x - 10, y: y + codeSide / 2 + 18, size: 12, colour: '#aaa', align: 'right' })
  if (code) pen.drawImage(code, x, y, codeSide, codeSide)
}

/** Punctuation marks that shouldn't begin a line. One such mark may extend beyond the right edge of a line. */
const endsWords = /[，。、；：？！”’）》】…]/

/** Breaks a text into lines that fit. Each paragraph begins on a new line. Blank lines between paragraphs are removed. */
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

async function loadCode({ applet, link }: PosterInit) {
  return (await loadPicture(applet).catch(() => undefined)) ?? loadPicture(link && drawQrCode(link, { ecc: 'Q', border: 0 }))
}
