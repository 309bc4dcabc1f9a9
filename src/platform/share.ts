import { copyText } from './clipboard'
import { toast } from './notices'

/** The system's own share sheet. Leaving it without sharing rejects; a phone without one copies the link. */
interface SystemShare {
  summary: string
  href: string
  /** Goes along where the phone takes pictures. */
  picture?: File
}

export async function shareWithSystem({ summary, href, picture }: SystemShare): Promise<void> {
  const plain = { text: summary, url: href }
  const full = { ...plain, files: picture && [picture] }
  if (navigator.share) return navigator.share(picture && navigator.canShare?.(full) ? full : plain)
  await copyText(`${summary} ${href}`.trim())
  toast('链接已复制，可以粘贴给朋友')
}
