import { watch, type ComponentPublicInstance, type Ref } from 'vue'
import { useScroller } from '@/platform/page'

/** When the tab changes, scrolls up to the start of the new tab, right below the tab bar that stays visible. */
export function useTabStart(current: Ref<number>, tabs: Readonly<Ref<ComponentPublicInstance | null>>): void {
  const { element: box } = useScroller()
  watch(current, () => {
    const nav = tabs.value?.$el as Element | undefined
    const below = nav?.nextElementSibling
    if (nav && below) box.value?.scrollBy(0, Math.min(below.getBoundingClientRect().top - nav.getBoundingClientRect().bottom, 0))
  })
}
