import { H5_BASE } from '@/config'
import { toast } from '@/platform/notices'
import { openPage, readAddress } from '@/platform/pageStack'
import { scanQrCode } from '@/platform/scanner'

/** Reads a QR code with the camera or from a picture; leaving the scanner rejects. */
export async function scanCode(): Promise<{ result: string }> {
  const result = await scanQrCode()
  if (result === undefined) throw new Error('已取消')
  return { result }
}

/** The codes of people, groups and posts hold a web link to their page. Any other code opens nothing. */
export function openScannedText(text: string): void {
  const isOpen = text.startsWith(H5_BASE) && openPage(...readAddress(text.slice(H5_BASE.length)))
  if (!isOpen) toast('这个二维码不能在这里打开')
}
