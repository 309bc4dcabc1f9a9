import { reactive } from 'vue'
import { getCircleInfo, type CircleInfo } from '@/api/circle'
import { modifyCircle } from '@/api/circleAdmin'
import { useRecord } from '@/composables/useRecord'
import { usePage } from '@/platform/page'

const circles = new Map<string, CircleInfo>()

/** The circles that the user manages. The pages that edit a circle's pictures and texts share one object, so each page shows the changes. */
export const circleEditStore = {
  get: (id: string) => circles.get(id),
  set(circle: CircleInfo): CircleInfo {
    const shared = Object.assign(circles.get(circle.id) ?? reactive({ ...circle }), circle)
    circles.set(circle.id, shared)
    return shared
  },
}

/** The pictures and texts of a circle that its owner and administrators can change. */
export type Profile = Pick<CircleInfo, 'coverImage' | 'bgImage' | 'nickName' | 'brief'>

/** Returns the circle whose id is in the page's address, and a function that saves changes to it. */
export function useEditedCircle() {
  const { id = '' } = usePage().query
  const circle = useRecord(async () => {
    const known = circleEditStore.get(id)
    if (known) return known
    const info = await getCircleInfo(id)
    return info && circleEditStore.set(info)
  })

  async function save(fields: Partial<Profile>) {
    await modifyCircle({ id, ...fields })
    if (circle.value) Object.assign(circle.value, fields)
  }

  return { id, circle, save }
}
