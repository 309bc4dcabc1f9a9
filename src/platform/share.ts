import { copyText } from './clipboard'
import { showToast } from './notices'

/** The system's own share sheet. Leaving it without sharing rejects; a phone without one copies the link. */
export interface SystemShare {
  summary: string
  href: string
}

export async function shareWithSystem({ summary, href }: SystemShare): Promise<void> {
  if (navigator.share) return navigator.share({ text: summary, url: href })
  await copyText(`${summary} ${href}`)
  showToast('链接已复制，可以粘贴给朋友')
}
