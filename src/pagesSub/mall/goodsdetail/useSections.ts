import { onMounted, onScopeDispose, ref } from 'vue'
import { onPageScroll, useScroller } from '@/platform/page'

/**
 * Tabs for the sections of a page, which are marked with `data-section`. A tap on a tab scrolls to its section. While the user scrolls, the tab
 * of the visible section is selected.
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

  // If pictures that load later move the sections, the page scrolls to the tapped section again, unless the user has touched the page since.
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
