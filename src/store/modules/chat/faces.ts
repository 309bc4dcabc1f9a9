import { shallowRef } from 'vue'
import { getMyfaces, type UserFace } from '@/api/face'

const pageSize = 20

/** The user's own collection of stickers ("faces"), loaded page by page. */
export function createFaces() {
  const faces = shallowRef<UserFace[]>([])
  let nomore = false

  function setFaces(list: UserFace[]) {
    faces.value = list
  }

  function resetFaces() {
    setFaces([])
    nomore = false
  }

  let loading: Promise<UserFace[]> | undefined
  /** Loads more stickers. Parallel calls share one request. */
  const moreFaces = () => (loading ??= load().finally(() => (loading = undefined)))

  async function load() {
    if (nomore) return []
    // `pageNo` is calculated from the number of loaded stickers, because the user may have added or removed stickers since the previous
    // request.
    const page = await getMyfaces({ pageNo: Math.floor(faces.value.length / pageSize) + 1, pageSize })
    if (page.length < pageSize) nomore = true
    const known = new Set(faces.value.map(({ id }) => id))
    setFaces([...faces.value, ...page.filter(({ id }) => !known.has(id))])
    return page
  }

  return { faces, setFaces, end: resetFaces, moreFaces }
}
