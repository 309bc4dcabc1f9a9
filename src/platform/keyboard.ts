import { systemInfo } from './system'

/** The smallest height of a soft keyboard, in pixels. Anything lower is a bar of the browser, or the bar for a hardware keyboard. */
const lowest = 100

/**
 * Writes the height of the soft keyboard into the CSS variable `--keyboard-height`, because the keyboard doesn't shrink the window.
 * `--panel-height` keeps the last height, for panels that replace the keyboard.
 */
export function watchKeyboard(): void {
  const isIphone = systemInfo.platform === 'ios'
  // Keeps iPhones from zooming in on a field with a font below 16 px and staying zoomed. Users can still zoom with two fingers.
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]')
  if (viewport && isIphone) viewport.content += ', maximum-scale=1'
  if (isIphone) endWordsAtButtons()

  const visible = window.visualViewport
  if (!visible) return
  const root = document.documentElement
  const cover = (height: number) => root.style.setProperty('--keyboard-height', `${Math.max(height, 0)}px`)
  const readHeight = () => {
    // Uses `clientHeight`, because on iPhones `innerHeight` is too small while the window is scrolled. `scale` corrects the height if the
    // user has zoomed in.
    const height = Math.round(root.clientHeight - visible.height * visible.scale)
    return height > lowest || lineInWork()?.closest('input, textarea, [contenteditable]') ? height : 0
  }
  /** Scrolls the line that the user is editing into view, and returns its lower edge. */
  const showLine = () => {
    const line = lineInWork()
    line?.scrollIntoView({ block: 'nearest' })
    return (line?.getBoundingClientRect().bottom ?? 0) - root.getBoundingClientRect().top
  }

  const follow = () => {
    const height = readHeight()
    cover(height)
    if (!visible.offsetTop) return height
    // iPhones scroll the whole window to show the field, so the title bar moves out of sight. This line scrolls the window back if the
    // keyboard is closed, or if the field stays visible above the keyboard.
    if (isIphone && visible.scale < 1.01 && (!height || showLine() <= root.clientHeight - height)) window.scrollTo(0, 0)
    // Otherwise the window stays scrolled by `offsetTop` pixels, so the keyboard covers that many pixels less of the page.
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

/** Returns what must stay visible when the keyboard opens: the field that the user is editing, or the current line of a rich text. */
function lineInWork(): Element | null | undefined {
  const field = document.activeElement
  if (!field?.matches('[contenteditable]')) return field
  const node = getSelection()?.focusNode
  // In an empty line, the cursor is directly in the line's element. Otherwise it is in a text inside this element.
  return node instanceof Element ? node : node?.parentElement
}

/**
 * Without this function, letters are lost on iPhones if the user taps a button while typing a Chinese word, because the button changes the
 * text before the word is finished. So a touch on a button takes the focus from the field for a moment, which finishes the word.
 */
function endWordsAtButtons(): void {
  const hush = (event: Event) => event.stopImmediatePropagation()
  const endWord = ({ target }: Event) => {
    const field = document.activeElement
    if (!(field instanceof HTMLElement && target instanceof Element && target.closest('button'))) return
    // Hides these focus events from the page. Otherwise a chat, for example, would scroll to its end.
    const moves = ['blur', 'focusout', 'focus', 'focusin']
    const selection = getSelection()
    const { focusNode = null, focusOffset } = selection ?? {}
    for (const move of moves) window.addEventListener(move, hush, true)
    field.blur()
    field.focus({ preventScroll: true })
    for (const move of moves) window.removeEventListener(move, hush, true)
    // In a rich text, the cursor would otherwise jump to the beginning.
    if (field.isContentEditable) selection?.collapse(focusNode, focusOffset)
  }
  document.addEventListener('compositionstart', () => document.addEventListener('pointerdown', endWord, true))
  document.addEventListener('compositionend', () => document.removeEventListener('pointerdown', endWord, true))
}
