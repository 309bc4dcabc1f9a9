import { computed, reactive, ref, shallowReactive, watch } from 'vue'
import { getById, relatedVideos, userVideos, type DynamicInfo, type VideoRow } from '@/api/dynamic'
import { reviewOf } from '@/areas/video/reviewOf'
import { leavePage } from '@/composables/leavePage'
import { usePagedList } from '@/composables/usePagedList'
import { useRereading } from '@/composables/useRereading'
import { toast } from '@/platform/notices'
import { usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'
import { postPage } from '@/utils/navigation'

/** With so few screens ahead the next videos are asked for. */
const preload = 2

/** The opened video, then more of the same person where the address names one, else more on the same topics. */
export function useVideos() {
  const page = usePage()
  const user = useUserStore()
  /** The opened one first. Each keeps its place whatever the server says later: one swipes back to it. */
  const videos = shallowReactive<VideoRow[]>([])
  let topicList: string[] = []

  const others = usePagedList<VideoRow>(
    async ({ pageNo, pageSize }) => {
      const { userId } = page.query
      const paging = { pageNo, pageSize, dynamicId: videos[0]?.dynamicId }
      const rows = await (userId ? userVideos({ ...paging, userId }) : relatedVideos({ ...paging, topicList }))
      return rows.map(playable)
    },
    { key: 'dynamicId' },
  )
  watch(() => others.list, (rows) => videos.push(...rows.filter(({ dynamicId }) => !videos.some((video) => video.dynamicId === dynamicId))))
  const current = ref(0)
  const shown = computed(() => videos[current.value])

  /** Reads the opened video again when it was changed elsewhere. The others are a list, which does so by itself. */
  const reading = useRereading(() => videos[0] && void readAgain(videos[0]), () => videos.length > 0)

  async function open(id: string) {
    const info = await reading(() => getById(id))
    const message = reviewOf(info)
    // Nobody but its author gets to see anything of it.
    if (message && info.userId !== user.userId) return leavePage(page, { message })
    if (!info.videoList.length) return leavePage(page, { next: postPage(id, false) })
    if (message) toast(message)
    topicList = info.topicList.map(({ topicId }) => topicId)
    videos.push(shallowReactive(playable(rowOf(info))))
    void others.restart()
  }

  /** A first request that failed is asked again as well. */
  function lookAhead() {
    if (videos.length - current.value <= preload) void others.more()
  }

  /** What a guest has read lacks the marks of whoever logs in later, so it is read again when it is shown. */
  const readByGuest = new Set<string>()
  watch([() => user.isLogin, shown], async ([isLogin, video]) => {
    if (isLogin && video && readByGuest.delete(video.dynamicId)) await readAgain(video)
  })

  async function readAgain(video: VideoRow) {
    const info = await reading(() => getById(video.dynamicId)).catch(() => undefined)
    if (!info) return
    // Its author has put pictures in the video's place.
    if (!info.videoList.length) return leavePage(page, { next: postPage(info.dynamicId, false) })
    Object.assign(video, playable(rowOf(info)))
  }

  /** A vote changes the poll inside the record. */
  function playable(row: VideoRow): VideoRow {
    if (!user.isLogin) readByGuest.add(row.dynamicId)
    return { ...row, voteInfo: row.voteInfo && reactive(row.voteInfo) }
  }

  return { videos, current, shown, open, lookAhead }
}

function rowOf(info: DynamicInfo): VideoRow {
  return { ...info, mediaUrl: info.videoList[0]?.mediaUrl ?? '' }
}
