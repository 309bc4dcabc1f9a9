/**
 * Writes how much larger or smaller the user wants texts into `--text-scale`. Newer browsers tell it to the styles
 * themselves; an iPhone tells it by the size of one font, whose usual size is 17 pixels.
 */
export function watchTextSize(): void {
  if (!CSS.supports('font', '-apple-system-body')) return
  const { style } = document.documentElement
  const measure = () => {
    const probe = document.body.appendChild(document.createElement('i'))
    probe.style.font = '-apple-system-body'
    style.setProperty('--text-scale', `clamp(0.9, ${parseFloat(getComputedStyle(probe).fontSize) / 17}, 1.4)`)
    probe.remove()
  }
  measure()
  document.addEventListener('visibilitychange', measure)
}
