import { systemInfo } from './system'

/** In pixels. What covers less is no soft keyboard, but a bar of the browser's, or the one that belongs to a keyboard on the table. */
const lowest = 100

/**
 * Writes the height that the soft keyboard covers into `--keyboard-height`. The window itself keeps its size: a page
 * that wants to stay above the keyboard uses the variable. What takes the keyboard's place is as high as the last one:
 * `--panel-height`.
 */
export function watchKeyboard(): void {
  const isIphone = systemInfo.platform === 'ios'
  // An iPhone magnifies a page on its own for a field whose letters are under 16 px, and leaves it so. Two fingers still can.
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]')
  if (viewport && isIphone) viewport.content += ', maximum-scale=1'
  if (isIphone) endWordsAtButtons()

  const visible = window.visualViewport
  if (!visible) return
  const root = document.documentElement
  const cover = (height: number) => root.style.setProperty('--keyboard-height', `${Math.max(height, 0)}px`)
  const readHeight = () => {
    // Two fingers that magnify the page make its visible part smaller, too. An iPhone's `innerHeight` lacks what is pushed out of sight.
    const height = Math.round(root.clientHeight - visible.height * visible.scale)
    return height > lowest || lineInWork()?.closest('input, textarea, [contenteditable]') ? height : 0
  }
  /** Brings what the user writes on into sight, and gives where it ends. */
  const showLine = () => {
    const line = lineInWork()
    line?.scrollIntoView({ block: 'nearest' })
    return (line?.getBoundingClientRect().bottom ?? 0) - root.getBoundingClientRect().top
  }

  const follow = () => {
    const height = readHeight()
    cover(height)
    if (!visible.offsetTop) return height
    // An iPhone pushes the whole window up to show a field, and the page's bar out of sight. Where the page makes room itself, it comes back.
    if (isIphone && visible.scale < 1.01 && (!height || showLine() <= root.clientHeight - height)) window.scrollTo(0, 0)
    // Else that much less is covered.
    else cover(height - visible.offsetTop)
    return height
  }

  visible.addEventListener('scroll', follow)
  visible.addEventListener('resize', () => {
    const height = follow()
    if (height > lowest) root.style.setProperty('--panel-height', `${height}px`)
    if (height) showLine()
  })
}

/** What the user writes on, a long text's own line: it has to stay in sight when its page gets shorter. */
function lineInWork(): Element | null | undefined {
  const field = document.activeElement
  return field?.matches('[contenteditable]') ? getSelection()?.focusNode?.parentElement : field
}

/**
 * On an iPhone a tap on a button doesn't end the word that is being composed. If the button changes the text, the keyboard loses
 * track, and the next letters land in the wrong place, or nowhere. So the field loses the cursor when the finger comes down, which
 * ends the word, and gets it back at once, which keeps the keyboard open.
 */
function endWordsAtButtons(): void {
  const hush = (event: Event) => event.stopImmediatePropagation()
  const endWord = ({ target }: Event) => {
    const field = document.activeElement
    if (!(field instanceof HTMLElement && target instanceof Element && target.closest('button'))) return
    // The page hears nothing of it: a chat would show its end, away from the finger.
    const moves = ['blur', 'focusout', 'focus', 'focusin']
    const selection = getSelection()
    const { focusNode = null, focusOffset } = selection ?? {}
    for (const move of moves) window.addEventListener(move, hush, true)
    field.blur()
    field.focus({ preventScroll: true })
    for (const move of moves) window.removeEventListener(move, hush, true)
    // A rich text would go on at its beginning.
    if (field.isContentEditable) selection?.collapse(focusNode, focusOffset)
  }
  document.addEventListener('compositionstart', () => document.addEventListener('pointerdown', endWord, true))
  document.addEventListener('compositionend', () => document.removeEventListener('pointerdown', endWord, true))
}
