import { drawCover, drawPicture, fill, loadPicture, write, type Pen } from '@/media/drawing'
import { drawQrCode } from '@/platform/qrCodes'

/** The width of the card, in pixels. `drawPicture` later enlarges the whole card, so that the picture is sharp. */
const width = 345
const margin = 30
const codeSide = width - 2 * margin
const iconSide = 0.2 * codeSide
const codeTop = 110
const height = codeTop + codeSide + 53
const colours = { text: '#333', quiet: '#6b6b6b', empty: '#f5f5f5' }

export interface CodeCard {
  avatar?: string
  name: string
  brief: string
  /** The address in the QR code. */
  link: string
  /** The text below the QR code, for example "Scan the QR code to join the group". */
  hint: string
}

/** Draws a card with a picture, a name, a short text and a QR code. */
export async function drawCodeCard({ avatar = '', name, brief, link, hint }: CodeCard): Promise<Blob> {
  // If the picture can't be loaded, the card is drawn without it.
  const [face, code] = await Promise.all([loadPicture(avatar).catch(() => undefined), loadPicture(drawQrCode(link, { ecc: 'Q', border: 0 }))])

  const paint = (pen: Pen) => {
    fill(pen, '#fff', () => pen.rect(0, 0, width, height))
    const head = { x: 20, y: 20, width: 70, height: 70 }
    const headOutline = () => pen.roundRect(head.x, head.y, head.width, head.height, 5)
    fill(pen, colours.empty, headOutline)
    if (face) drawCover(pen, face, head, headOutline)
    write(pen, name, { x: 105, y: 43, size: 17, colour: colours.text, room: width - 120 })
    write(pen, brief, { x: 105, y: 75, size: 14, colour: colours.quiet, room: width - 120 })

    if (code) pen.drawImage(code, margin, codeTop, codeSide, codeSide)
    write(pen, hint, { x: width / 2, y: height - 20, size: 13, colour: colours.quiet, align: 'center' })
    if (!face) return
    const icon = { x: (width - iconSide) / 2, y: codeTop + (codeSide - iconSide) / 2, width: iconSide, height: iconSide }
    fill(pen, '#fff', () => pen.roundRect(icon.x - 4, icon.y - 4, iconSide + 8, iconSide + 8, 4))
    drawCover(pen, face, icon, () => pen.rect(icon.x, icon.y, iconSide, iconSide))
  }
  return drawPicture((pen) => ({ width, height, paint: () => paint(pen) }))
}
