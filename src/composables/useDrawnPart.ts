import { onMounted, onScopeDispose, shallowRef, type ShallowRef } from 'vue'
import { onPageScroll, useScroller } from '@/platform/page'

/**
 * The part of a long area that is worth drawing, in rem from its top. What is on the screen is drawn at once; a screen
 * above and below it too, the lower one a little in each frame.
 */
export function useDrawnPart(area: Readonly<ShallowRef<HTMLElement | null>>, heightOfArea: () => number) {
  const [from, to] = [shallowRef(0), shallowRef(0)]
  const { element: box } = useScroller()

  function look() {
    frame = 0
    if (!box.value || !area.value) return
    const rem = parseFloat(getComputedStyle(document.documentElement).fontSize)
    const screen = box.value.clientHeight / rem
    const top = (box.value.getBoundingClientRect().top - area.value.getBoundingClientRect().top) / rem
    const end = Math.min(top + 2 * screen, heightOfArea())
    from.value = top - screen
    to.value = Math.max(top + screen, Math.min(end, to.value + 1.5))
    if (to.value < end) lookSoon()
  }
  let frame = 0
  function lookSoon() {
    frame ||= requestAnimationFrame(look)
  }
  onPageScroll(lookSoon)
  const sizes = new ResizeObserver(lookSoon)
  onMounted(() => {
    for (const element of [box.value, area.value]) if (element) sizes.observe(element)
  })
  onScopeDispose(() => sizes.disconnect())
  return { from, to }
}
