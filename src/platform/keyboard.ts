/**
 * Writes the height that the soft keyboard covers into `--keyboard-height`. The window itself keeps its size: a page
 * that wants to stay above the keyboard uses the variable.
 */
export function watchKeyboard(): void {
  const visible = window.visualViewport
  visible?.addEventListener('resize', () => {
    const covered = Math.max(window.innerHeight - visible.height, 0)
    document.documentElement.style.setProperty('--keyboard-height', `${covered}px`)
  })
}
