import { H5_BASE } from '@/config'
import { toast } from '@/platform/notices'
import { openPage, readAddress } from '@/platform/pageStack'

/** The codes of people, groups and posts hold a web link to their page. Any other code opens nothing. */
export function openScannedText(text: string): void {
  const isOpen = text.startsWith(H5_BASE) && openPage(...readAddress(text.slice(H5_BASE.length)))
  if (!isOpen) toast('这个二维码不能在这里打开')
}
