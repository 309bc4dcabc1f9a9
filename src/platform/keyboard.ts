import { systemInfo } from './system'

/**
 * Writes the height that the soft keyboard covers into `--keyboard-height`. The window itself keeps its size: a page
 * that wants to stay above the keyboard uses the variable. What takes the keyboard's place is as high as the last one:
 * `--panel-height`.
 */
export function watchKeyboard(): void {
  // An iPhone magnifies a page on its own for a field whose letters are under 16 px, and leaves it so. Two fingers still can.
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]')
  if (viewport && systemInfo.platform === 'ios') viewport.content += ', maximum-scale=1'

  const visible = window.visualViewport
  if (!visible) return
  const { style } = document.documentElement
  // Two fingers that magnify the page make its visible part smaller, too.
  const keyboard = () => Math.max(Math.round(window.innerHeight - visible.height * visible.scale), 0)
  // A browser may push the whole window up to show a field; that much less is covered.
  const measure = () => style.setProperty('--keyboard-height', `${Math.max(keyboard() - visible.offsetTop, 0)}px`)

  visible.addEventListener('scroll', measure)
  visible.addEventListener('resize', () => {
    measure()
    if (!keyboard()) return
    style.setProperty('--panel-height', `${keyboard()}px`)
    lineInWork()?.scrollIntoView({ block: 'nearest' })
  })
}

/** What the user writes on, a long text's own line: it has to stay in sight when its page gets shorter. */
function lineInWork(): Element | null | undefined {
  const field = document.activeElement
  return field?.matches('[contenteditable]') ? getSelection()?.focusNode?.parentElement : field
}
