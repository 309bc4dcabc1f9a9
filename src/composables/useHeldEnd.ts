import { watch, type Ref } from 'vue'

/** A reader who is less than this many pixels away from the end counts as being at the end, except while scrolling up. */
const near = 40

/**
 * Keeps a box scrolled to its end while its last child grows, unless the reader has scrolled up. `onMove` is called after each scroll event
 * and each change of height.
 */
export function useHeldEnd(box: Readonly<Ref<HTMLElement | null>>, onMove = () => {}) {
  let isHeld = true
  /** The scroll position of the end at the last call of `settle`. */
  let end = 0
  let last = 0
  /** Set while the app scrolls to another place in the box. Contains the start position, and whether the box has left it. */
  let way: { from: number; hasLeft: boolean } | undefined
  const endOf = ({ scrollHeight, clientHeight }: HTMLElement) => scrollHeight - clientHeight

  function scrollBottom() {
    isHeld = true
    way = undefined
    if (box.value) box.value.scrollTop = box.value.scrollHeight
  }

  function settle() {
    if (box.value) end = endOf(box.value)
    if (isHeld) scrollBottom()
    onMove()
  }

  function onScroll({ type }: Event) {
    if (!box.value) return
    const { scrollTop } = box.value
    if (way) {
      way.hasLeft ||= scrollTop !== way.from
      // Only the end of this scroll counts. A `scrollend` at the start position still belongs to an earlier scroll.
      if (type === 'scroll' || !way.hasLeft) return onMove()
      way = undefined
    }
    const newEnd = endOf(box.value)
    const distance = Math.min(end, newEnd) - scrollTop
    const isLeaving = type === 'scroll' && scrollTop < last
    // A change of height never moves a reader who has scrolled up: `isHeld` can only become false here.
    if (newEnd !== end) isHeld &&= distance < near
    // While the reader scrolls up, only the last 2 pixels count as the end. Otherwise the box would jump back when the reader starts to
    // scroll.
    else isHeld = distance < (isLeaving ? 2 : near)
    last = scrollTop
    onMove()
  }

  const sizes = new ResizeObserver(settle)
  watch(
    box,
    (element, _former, onCleanup) => {
      if (!element?.lastElementChild) return
      sizes.observe(element)
      sizes.observe(element.lastElementChild)
      onCleanup(() => sizes.disconnect())
      for (const type of ['scroll', 'scrollend']) element.addEventListener(type, onScroll, { passive: true })
      if (!('onscrollend' in window)) tellEndOfScrolling(element)
      scrollBottom()
    },
    { flush: 'post' },
  )

  /** Stops keeping the box at its end. Call this before scrolling to another place. Otherwise, new content could move the reader back. */
  function letGo() {
    isHeld = false
    way = box.value ? { from: box.value.scrollTop, hasLeft: false } : undefined
  }
  return { scrollBottom, letGo, settle }
}

/** Sends `scrollend` events, which Safari doesn't do before version 26.2. */
function tellEndOfScrolling(element: HTMLElement): void {
  let resting: ReturnType<typeof setTimeout> | undefined
  element.addEventListener('scroll', () => {
    clearTimeout(resting)
    resting = setTimeout(() => element.dispatchEvent(new Event('scrollend')), 150)
  })
}
