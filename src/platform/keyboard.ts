/**
 * Writes the height that the soft keyboard covers into `--keyboard-height`. The window itself keeps its size: a page
 * that wants to stay above the keyboard uses the variable. What takes the keyboard's place is as high as the last one:
 * `--panel-height`.
 */
export function watchKeyboard(): void {
  const visible = window.visualViewport
  const { style } = document.documentElement
  visible?.addEventListener('resize', () => {
    const covered = Math.max(window.innerHeight - visible.height, 0)
    style.setProperty('--keyboard-height', `${covered}px`)
    if (covered) style.setProperty('--panel-height', `${covered}px`)
  })
}
