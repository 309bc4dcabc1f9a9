import { watch, type ComponentPublicInstance, type Ref } from 'vue'
import { useScroller } from '@/platform/page'

/** When the user opens another tab, scrolls up to the start of its content. The tab bar stays visible above the content. */
export function useTabStart(current: Ref<number>, tabs: Readonly<Ref<ComponentPublicInstance | null>>): void {
  const { element: box } = useScroller()
  watch(current, () => {
    const nav = tabs.value?.$el as Element | undefined
    const below = nav?.nextElementSibling
    if (nav && below) box.value?.scrollBy(0, Math.min(below.getBoundingClientRect().top - nav.getBoundingClientRect().bottom, 0))
  })
}
