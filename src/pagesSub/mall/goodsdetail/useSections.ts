import { onMounted, onScopeDispose, ref } from 'vue'
import { onPageScroll, useScroller } from '@/platform/page'

/**
 * Tabs that lead to the parts of a page and follow the reader through them. A part is marked with `data-section`; its
 * `scroll-margin-top` is the room that the head takes. The places are read when they are needed, since pictures that arrive
 * move them, and the part that a tab has led to stays where it is until the reader scrolls.
 */
export function useSections() {
  const { element: box } = useScroller()
  const current = ref(0)
  let wanted = -1

  /** How far each part is from its place below the head. */
  const distances = () => [...(box.value?.querySelectorAll('[data-section]') ?? [])].map((part) => {
    return part.getBoundingClientRect().top - parseFloat(getComputedStyle(part).scrollMarginTop)
  })

  function follow() {
    if (wanted < 0) current.value = Math.max(distances().findLastIndex((distance) => distance <= 1), 0)
  }
  onPageScroll(follow)

  function stay() {
    if (wanted >= 0) box.value?.scrollBy({ top: distances()[wanted] })
  }
  function choose(place: number) {
    current.value = wanted = place
    stay()
  }

  const sizes = new ResizeObserver(stay)
  const leave = () => (wanted = -1)
  onMounted(() => {
    const content = box.value?.querySelector('.scroll-content')
    if (content) sizes.observe(content)
    for (const move of ['pointerdown', 'wheel', 'keydown']) box.value?.addEventListener(move, leave, { passive: true })
  })
  onScopeDispose(() => sizes.disconnect())

  return { current, choose }
}
