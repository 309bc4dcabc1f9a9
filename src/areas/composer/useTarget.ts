import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { getModules, type CircleModule } from '@/api/circle'
import { useHanded } from './useHanded'

/** What an opener sends of the circle that the work is for. */
export interface CircleTarget {
  id: string
  circleName: string
  moduleId?: string
}

/** Where the work goes: the circle that the page was opened for, and the section that the writer chose there. */
export function useTarget() {
  const circle = shallowRef<Pick<CircleTarget, 'id' | 'circleName'>>()
  const modules = shallowRef<CircleModule[]>([])
  const moduleId = ref('')

  const note = useHanded('init_circle', async ({ id, circleName, moduleId: shown = '' }) => {
    circle.value = { id, circleName }
    moduleId.value = shown
    modules.value = await getModules({ id }).catch(() => [])
  })
  // Only for the circle that the opener named. One from a draft, whose sections aren't loaded, must go when the draft is declined.
  watch(moduleId, (chosen) => circle.value && modules.value.length && note({ ...circle.value, moduleId: chosen }))

  const title = computed(() => (circle.value?.circleName ? `发到「${circle.value.circleName}」` : ''))
  return reactive({ circle, modules, moduleId, title })
}
