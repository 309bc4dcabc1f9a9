import type { Group } from '@/IM/Group'
import { drawCover, drawPicture, fill, loadPicture, write, type Pen } from '@/media/drawing'
import { drawQrCode } from '@/platform/qrCodes'

/** All lengths are pixels of a card that is as wide as this. */
const width = 345
const margin = 30
const codeSide = width - 2 * margin
const iconSide = 0.2 * codeSide
const codeTop = 110
const height = codeTop + codeSide + 53
const colours = { text: '#333', quiet: '#6b6b6b', empty: '#f5f5f5' }

/** Stands for a group without a picture. */
const defaultPicture = '/icon-192.png'

/** Draws a card that brings to a group whoever scans it: its picture, its name, what it is about, and the code. */
export async function drawGroupCard({ avatar, name, brief }: Pick<Group, 'avatar' | 'name' | 'brief'>, link: string): Promise<Blob> {
  const [face, code] = await Promise.all([
    loadPicture(avatar || defaultPicture).catch(() => loadPicture(defaultPicture)),
    loadPicture(drawQrCode(link, { ecc: 'Q', border: 0 })),
  ])

  const paint = (pen: Pen) => {
    fill(pen, '#fff', () => pen.rect(0, 0, width, height))
    const head = { x: 20, y: 20, width: 70, height: 70 }
    const headOutline = () => pen.roundRect(head.x, head.y, head.width, head.height, 5)
    fill(pen, colours.empty, headOutline)
    if (face) drawCover(pen, face, head, headOutline)
    write(pen, name, { x: 105, y: 43, size: 17, colour: colours.text, room: width - 120 })
    write(pen, brief || '暂无简介', { x: 105, y: 75, size: 14, colour: colours.quiet, room: width - 120 })

    if (code) pen.drawImage(code, margin, codeTop, codeSide, codeSide)
    const icon = { x: (width - iconSide) / 2, y: codeTop + (codeSide - iconSide) / 2, width: iconSide, height: iconSide }
    fill(pen, '#fff', () => pen.roundRect(icon.x - 4, icon.y - 4, iconSide + 8, iconSide + 8, 4))
    if (face) drawCover(pen, face, icon, () => pen.rect(icon.x, icon.y, iconSide, iconSide))
    write(pen, '打开"Lumeko"扫描二维码，加入群聊', { x: width / 2, y: height - 20, size: 13, colour: colours.quiet, align: 'center' })
  }
  return drawPicture((pen) => ({ width, height, paint: () => paint(pen) }))
}
