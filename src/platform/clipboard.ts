/** Puts a text on the phone's clipboard; rejects when the phone refuses. Must be called from a tap. */
export async function copyText(text: string): Promise<void> {
  if (navigator.clipboard) return navigator.clipboard.writeText(text)
  // Browsers keep the clipboard from pages that come over plain HTTP, but not the copy command.
  const box = Object.assign(document.createElement('textarea'), { value: text, readOnly: true })
  document.body.append(box)
  box.select()
  const hasCopied = document.execCommand('copy')
  box.remove()
  if (!hasCopied) throw new Error('复制失败')
}
