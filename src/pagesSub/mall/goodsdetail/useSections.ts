import { onMounted, onScopeDispose, ref } from 'vue'
import { onPageScroll, useScroller } from '@/platform/page'

/**
 * Tabs that scroll to the sections of a page, and show which section the reader is at. A section is marked with `data-section`, and its
 * `scroll-margin-top` is the height of the bar above. Pictures that load later can move the sections, so the positions of the sections
 * aren't stored. After a tap on a tab, the page stays at this section until the reader touches the page again.
 */
export function useSections() {
  const { element: box } = useScroller()
  const current = ref(0)
  let wanted = -1

  /** Returns for each section how many pixels the page must scroll until the section is right below the bar. */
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
