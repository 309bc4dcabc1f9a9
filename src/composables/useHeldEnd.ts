import { watch, type Ref } from 'vue'

/** So few pixels above the end the reader still counts as being there. */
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
  /** Where the box stood when the reader was led elsewhere in it, until it has come to rest there. */
  let ledFrom: number | undefined
  let hasLeft = false
  const endOf = ({ scrollHeight, clientHeight }: HTMLElement) => scrollHeight - clientHeight

  function scrollBottom() {
    isHeld = true
    ledFrom = undefined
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
    if (ledFrom !== undefined) {
      hasLeft ||= scrollTop !== ledFrom
      if (type === 'scroll' || !hasLeft) return onMove()
      ledFrom = undefined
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

  /** The reader is being led elsewhere. An earlier scrolling may still end where they are. */
  function letGo() {
    isHeld = hasLeft = false
    ledFrom = box.value?.scrollTop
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
