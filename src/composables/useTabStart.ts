import { watch, type ComponentPublicInstance, type Ref } from 'vue'
import { useScroller } from '@/platform/page'

/** What another tab shows begins at its beginning, right below the tabs that stay on top, however far one has read. */
export function useTabStart(current: Ref<number>, tabs: Readonly<Ref<ComponentPublicInstance | null>>): void {
  const { element: box } = useScroller()
  watch(current, () => {
    const nav = tabs.value?.$el as Element | undefined
    const below = nav?.nextElementSibling
    if (nav && below) box.value?.scrollBy(0, Math.min(below.getBoundingClientRect().top - nav.getBoundingClientRect().bottom, 0))
  })
}
