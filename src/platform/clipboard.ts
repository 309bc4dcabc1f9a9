/** Copies a text to the clipboard. Rejects if the browser doesn't allow this, so call it only after a tap. */
export async function copyText(text: string): Promise<void> {
  if (navigator.clipboard) return navigator.clipboard.writeText(text)
  // Without HTTPS, browsers may not offer the clipboard, but their old command for copying works.
  const box = Object.assign(document.createElement('textarea'), { value: text, readOnly: true })
  document.body.append(box)
  box.select()
  const hasCopied = document.execCommand('copy')
  box.remove()
  if (!hasCopied) throw new Error('复制失败')
}
