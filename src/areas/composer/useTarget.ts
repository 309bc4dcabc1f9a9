import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { getModules, type CircleModule } from '@/api/circle'
import { useHanded } from './useHanded'

/** The circle for which the form for a new post or article was opened. */
export interface CircleTarget {
  id: string
  circleName: string
  moduleId?: string
}

/** Where a new post or article is published: the circle, if there is one, and the chosen section. */
export function useTarget() {
  const circle = shallowRef<Pick<CircleTarget, 'id' | 'circleName'>>()
  const modules = shallowRef<CircleModule[]>([])
  const moduleId = ref('')

  const note = useHanded('init_circle', async ({ id, circleName, moduleId: shown = '' }) => {
    circle.value = { id, circleName }
    moduleId.value = shown
    modules.value = await getModules({ id }).catch(() => [])
  })
  // Saves the chosen section in the page's address, so that it isn't lost in a reload. A circle from a restored draft has no `modules`, so
  // it isn't saved.
  watch(moduleId, (chosen) => circle.value && modules.value.length && note({ ...circle.value, moduleId: chosen }))

  const title = computed(() => (circle.value?.circleName ? `发到「${circle.value.circleName}」` : ''))
  return reactive({ circle, modules, moduleId, title })
}
