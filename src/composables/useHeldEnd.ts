import { onMounted, onScopeDispose, type Ref } from 'vue'

/**
 * Keeps a scrolling box at its end while the reader is there, however its one child grows. That is measured once a frame and
 * before it is drawn, so nothing jumps. `onMove` runs after every scrolling and every change of height.
 */
export function useHeldEnd(box: Readonly<Ref<HTMLElement | null>>, onMove = () => {}) {
  let isHeld = true
  let heights = ''
  const measure = () => `${box.value?.clientHeight} ${box.value?.scrollHeight}`

  function scrollBottom() {
    isHeld = true
    if (box.value) box.value.scrollTop = box.value.scrollHeight
  }

  function settle() {
    heights = measure()
    if (isHeld) scrollBottom()
    onMove()
  }

  function onScroll() {
    if (!box.value) return
    const { scrollTop, clientHeight, scrollHeight } = box.value
    // A change of height scrolls too, but the reader has gone nowhere.
    if (heights === measure()) isHeld = scrollHeight - clientHeight - scrollTop < 40
    onMove()
  }

  const sizes = new ResizeObserver(settle)
  onMounted(() => {
    if (!box.value?.firstElementChild) return
    sizes.observe(box.value)
    sizes.observe(box.value.firstElementChild)
    box.value.addEventListener('scroll', onScroll, { passive: true })
    scrollBottom()
  })
  onScopeDispose(() => sizes.disconnect())

  /** The reader is being led elsewhere. */
  const letGo = () => void (isHeld = false)
  return { scrollBottom, letGo }
}
