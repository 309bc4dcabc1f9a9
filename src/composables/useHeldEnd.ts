import { watch, type Ref } from 'vue'

/** A reader who is at most this many pixels above the end counts as being at the end. */
const near = 40

/**
 * Keeps a scrolling box at its end while the reader is there, however its last child grows. That is measured once a frame and
 * before it is drawn, so nothing jumps. `onMove` runs after every scrolling and every change of height.
 */
export function useHeldEnd(box: Readonly<Ref<HTMLElement | null>>, onMove = () => {}) {
  let isHeld = true
  /** Where the end was when the box was last settled. */
  let end = 0
  let last = 0
  /** The reader is being led elsewhere in the box: where it stood before, and whether it has left that place yet. */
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
      // It ends where they come to rest. An earlier scrolling may still end where they began.
      if (type === 'scroll' || !way.hasLeft) return onMove()
      way = undefined
    }
    const newEnd = endOf(box.value)
    const distance = Math.min(end, newEnd) - scrollTop
    const isLeaving = type === 'scroll' && scrollTop < last
    // The end may have moved since the box was settled, which takes the reader nowhere.
    if (newEnd !== end) isHeld &&= distance < near
    // Who is just leaving isn't held back.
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

  /** To be called before the reader is led elsewhere. */
  function letGo() {
    isHeld = false
    way = box.value ? { from: box.value.scrollTop, hasLeft: false } : undefined
  }
  return { scrollBottom, letGo, settle }
}

/** iPhones do so themselves only from Safari 26.2 on. */
function tellEndOfScrolling(element: HTMLElement): void {
  let resting: ReturnType<typeof setTimeout> | undefined
  element.addEventListener('scroll', () => {
    clearTimeout(resting)
    resting = setTimeout(() => element.dispatchEvent(new Event('scrollend')), 150)
  })
}
