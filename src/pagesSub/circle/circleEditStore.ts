import { reactive } from 'vue'
import { getCircleInfo, type CircleInfo } from '@/api/circle'
import { modifyCircle } from '@/api/circleAdmin'
import { useRecord } from '@/composables/useRecord'
import { usePage } from '@/platform/page'

const circles = new Map<string, CircleInfo>()

/** The circles that are being run, each one record for all pages of its administration: what one of them saves, the others show. */
export const circleEditStore = {
  get: (id: string) => circles.get(id),
  set(circle: CircleInfo): CircleInfo {
    const shared = Object.assign(circles.get(circle.id) ?? reactive({ ...circle }), circle)
    circles.set(circle.id, shared)
    return shared
  },
}

/** What a circle says about itself, and those who run it may change. */
export type Profile = Pick<CircleInfo, 'coverImage' | 'bgImage' | 'nickName' | 'brief'>

/** The circle that a page changes, named by its address. */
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
