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
    if (!covered) return
    style.setProperty('--panel-height', `${covered}px`)
    lineInWork()?.scrollIntoView({ block: 'nearest' })
  })
}

/** What the user writes on, a long text's own line: it has to stay in sight when its page gets shorter. */
function lineInWork(): Element | null | undefined {
  const field = document.activeElement
  return field?.matches('[contenteditable]') ? getSelection()?.focusNode?.parentElement : field
}
