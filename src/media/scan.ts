import { H5_BASE } from '@/config'
import { toast } from '@/platform/notices'
import { openPage, readAddress } from '@/platform/pageStack'
import { scanQrCode } from '@/platform/scanner'

/** Opens the QR scanner. Rejects if the user closes it. */
export async function scanCode(): Promise<{ result: string }> {
  const result = await scanQrCode()
  if (result === undefined) throw new Error('已取消')
  return { result }
}

/**
 * Opens the page to which a scanned QR code leads. The app's own QR codes, for example of people and groups, contain a web link to a page
 * of the app. For any other text, shows a message.
 */
export function openScannedText(text: string): void {
  const isOpen = text.startsWith(H5_BASE) && openPage(...readAddress(text.slice(H5_BASE.length)))
  if (!isOpen) toast('这个二维码不能在这里打开')
}
