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

/** More videos are loaded when only this many are left, including the current video. */
const preload = 2

/**
 * Loads the opened video, then more videos. With a `userId` in the page's address, these are videos of that user. Otherwise, videos on the same
 * topics come first.
 */
export function useVideos() {
  const page = usePage()
  const user = useUserStore()
  /** All loaded videos, the opened video first. New videos are only added at the end, so that the user can swipe back to earlier videos. */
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

  /** Loads the opened video again after it was changed on another page. `usePagedList` does this for the other videos. */
  const reading = useRereading(() => videos[0] && void readAgain(videos[0]), () => videos.length > 0)

  async function open(id: string) {
    const info = await reading(() => getById(id))
    const message = reviewOf(info)
    // A video that hasn't passed the review is visible only to its author.
    if (message && info.userId !== user.userId) return leavePage(page, { message })
    if (!info.videoList.length) return leavePage(page, { next: postPage(id, false) })
    if (message) toast(message)
    topicList = info.topicList.map(({ topicId }) => topicId)
    videos.push(shallowReactive(playable(rowOf(info))))
    void others.restart()
  }

  /** Loads more videos when the user is near the last video. Also tries again if the first request has failed. */
  function lookAhead() {
    if (videos.length - current.value <= preload) void others.more()
  }

  /**
   * The ids of the videos that were loaded before the login. After the login, each of them is loaded again when the user sees it, because its
   * record lacks the user's likes.
   */
  const readByGuest = new Set<string>()
  watch([() => user.isLogin, shown], async ([isLogin, video]) => {
    if (isLogin && video && readByGuest.delete(video.dynamicId)) await readAgain(video)
  })

  async function readAgain(video: VideoRow) {
    const info = await reading(() => getById(video.dynamicId)).catch(() => undefined)
    if (!info) return
    // If the author has replaced the video with pictures, the page for picture posts opens instead.
    if (!info.videoList.length) return leavePage(page, { next: postPage(info.dynamicId, false) })
    Object.assign(video, playable(rowOf(info)))
  }

  /** Prepares a video for the player page. Its poll becomes reactive, because a vote changes the poll's own object. */
  function playable(row: VideoRow): VideoRow {
    if (!user.isLogin) readByGuest.add(row.dynamicId)
    return { ...row, voteInfo: row.voteInfo && reactive(row.voteInfo) }
  }

  return { videos, current, shown, open, lookAhead }
}

function rowOf(info: DynamicInfo): VideoRow {
  return { ...info, mediaUrl: info.videoList[0]?.mediaUrl ?? '' }
}
