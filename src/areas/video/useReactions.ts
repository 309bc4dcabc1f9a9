import { appEvents } from '@/appEvents'
import { follow as followUser } from '@/api/attention'
import { isProtect, isTrial, type DynamicInfo, type VideoRow } from '@/api/dynamic'
import { genres, praise } from '@/api/praise'
import { isSet } from '@/api/records'
import { add as collect } from '@/api/star'
import { showLike, useLikeSync } from '@/composables/useLikeSync'
import { useUserStore } from '@/store/modules/user'
import { toast, vibrateShort } from '@/utils/common'

/** A video post on screen, whether it came alone or in a list. */
export type Watched = Omit<VideoRow, 'mediaUrl'>

/** Why a video can't be seen by everybody yet. */
export function reviewOf({ isCheck }: DynamicInfo): string {
  if (isTrial(isCheck)) return '该动态正在审核中'
  return isProtect(isCheck) ? '该动态审核不通过' : ''
}

/** What a viewer can do with a video by one tap. The video that was tapped changes once the server has agreed. */
export function useReactions(videos: () => readonly Watched[]) {
  const user = useUserStore()

  const tellOthers = useLikeSync(({ id, genre, type }) => {
    if (Number(genre) !== genres.dynamic) return
    for (const video of videos()) if (video.dynamicId === id) showLike(video, type)
  })

  async function like(video: Watched) {
    const isLiked = !isSet(video.isPraise)
    const type = isLiked ? 1 : 2
    await praise({ id: video.dynamicId, genre: genres.dynamic, type })
    showLike(video, type)
    tellOthers({ id: video.dynamicId, genre: genres.dynamic, type })
    if (isLiked) vibrateShort()
  }

  async function star(video: Watched) {
    const isStarred = !isSet(video.isStar)
    await collect({ id: video.dynamicId, genre: genres.dynamic, type: isStarred ? 0 : 1 })
    video.isStar = isStarred ? 1 : 0
    video.starCount = Math.max(0, video.starCount + (isStarred ? 1 : -1))
    appEvents.emit('collect_dynamic')
    if (isStarred) vibrateShort()
  }

  async function follow({ userId }: Watched) {
    await followUser(userId)
    for (const video of videos()) if (video.userId === userId) video.isAttention = 1
    appEvents.emit('follow')
  }

  /** Only for members, and one tap at a time. */
  function once(react: (video: Watched) => Promise<void>) {
    let isRunning = false
    return async (video: Watched) => {
      if (isRunning) return toast('操作频繁稍等下')
      user.loginGuard()
      isRunning = true
      await react(video).finally(() => (isRunning = false))
    }
  }

  return { like: once(like), star: once(star), follow: once(follow) }
}
