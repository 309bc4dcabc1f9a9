import { computed, reactive, ref, shallowRef } from 'vue'
import { getModules, type CircleModule } from '@/api/circle'
import { useOpener, usePage } from '@/platform/page'
import { noteInAddress } from '@/platform/pageStack'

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

  const opener = useOpener<'pagesSub/release/trend/trend' | 'pages/release/release-essay/index'>()
  const page = usePage()
  async function aim({ id, circleName, moduleId: shown = '' }: CircleTarget) {
    circle.value = { id, circleName }
    moduleId.value = shown
    modules.value = await getModules({ id }).catch(() => [])
  }
  opener.on('init_circle', (target) => {
    // After a reload nobody tells it again.
    noteInAddress(page, { circle: JSON.stringify(target) })
    void aim(target)
  })
  if (page.query.circle) void aim(JSON.parse(page.query.circle) as CircleTarget)

  const title = computed(() => (circle.value?.circleName ? `发到「${circle.value.circleName}」` : ''))
  return reactive({ circle, modules, moduleId, title })
}
