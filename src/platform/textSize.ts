/**
 * On iPhones, sets `--text-scale` to the text size from the phone's settings, but at least 0.9 and at most 1.4. 1 is the normal text size, at
 * which the system font has 17 pixels. On other phones, the styles use `env(preferred-text-scale)`.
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
