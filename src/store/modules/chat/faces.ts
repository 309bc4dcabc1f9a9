import { shallowRef } from 'vue'
import { getMyfaces, type UserFace } from '@/api/face'

const pageSize = 20

/** The pictures that the user keeps as faces, loaded page by page for the rooms and the page that orders them. */
export function createFaces() {
  const faces = shallowRef<UserFace[]>([])
  let nomore = false

  function setFaces(list: UserFace[]) {
    faces.value = list
  }

  function end() {
    setFaces([])
    nomore = false
  }

  let loading: Promise<UserFace[]> | undefined
  /** The room's panel and the page of the faces may ask at the same time, for the same page. */
  const moreFaces = () => (loading ??= load().finally(() => (loading = undefined)))

  async function load() {
    if (nomore) return []
    // Some may have been added or removed since: the first page that isn't all here is next.
    const page = await getMyfaces({ pageNo: Math.floor(faces.value.length / pageSize) + 1, pageSize })
    if (page.length < pageSize) nomore = true
    const known = new Set(faces.value.map(({ id }) => id))
    setFaces([...faces.value, ...page.filter(({ id }) => !known.has(id))])
    return page
  }

  return { faces, setFaces, end, moreFaces }
}
