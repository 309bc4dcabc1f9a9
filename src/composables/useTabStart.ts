import { watch, type ComponentPublicInstance, type Ref } from 'vue'
import { useScroller } from '@/platform/page'

/** Whoever has read on and then changes the tab begins at the top of the new one, right below the tabs that stay in sight. */
export function useTabStart(current: Ref<number>, tabs: Readonly<Ref<ComponentPublicInstance | null>>): void {
  const { element: box } = useScroller()
  watch(current, () => {
    const nav = tabs.value?.$el as Element | undefined
    const below = nav?.nextElementSibling
    if (nav && below) box.value?.scrollBy(0, Math.min(below.getBoundingClientRect().top - nav.getBoundingClientRect().bottom, 0))
  })
}
