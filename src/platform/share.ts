import { copyText } from './clipboard'
import { toast } from './notices'

/** The content for the share sheet of the phone. */
interface SystemShare {
  summary: string
  href: string
  /** Left out if the phone can't share pictures. */
  picture?: File
}

/** Opens the share sheet of the phone. Rejects if the user closes it. If the phone has no share sheet, copies the link instead. */
export async function shareWithSystem({ summary, href, picture }: SystemShare): Promise<void> {
  const plain = { text: summary, url: href }
  const full = { ...plain, files: picture && [picture] }
  if (navigator.share) return navigator.share(picture && navigator.canShare?.(full) ? full : plain)
  await copyText(`${summary} ${href}`.trim())
  toast('链接已复制，可以粘贴给朋友')
}
