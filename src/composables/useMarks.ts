import { reactive, ref, watch } from 'vue'
import { appEvents } from '@/appEvents'
import { genres, praise } from '@/api/praise'
import { isSet } from '@/api/records'
import { add, isLike } from '@/api/star'
import { showToast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { isRefusal } from '@/utils/ajax'
import { toast, vibrateShort } from '@/utils/common'
import { locked } from '@/utils/locked'
import { openLogin } from '@/utils/openLogin'
import { showLike, useLikeSync, type Likeable } from './useLikeSync'

/**
 * What the reader of a post or an article leaves on it: a like, and a place in their collection. `item` gives the
 * record whose heart and count follow the likes made here and on other pages.
 */
export function useMarks(kind: 'dynamic' | 'article', id: string, item: () => Likeable | undefined) {
  const target = { id, genre: genres[kind] }
  const user = useUserStore()
  const isStar = ref(false)
  watch(
    () => user.userId,
    async (userId) => {
      isStar.value = false
      if (userId) isStar.value = await isLike(target)
    },
    { immediate: true },
  )

  const tellOthers = useLikeSync((change) => {
    const liked = item()
    if (liked && change.id === id && change.genre === target.genre) showLike(liked, change.type)
  })

  let isBusy = false
  /** Likes the item or takes the like back; true when it is liked now. */
  async function like(): Promise<boolean> {
    const liked = item()
    if (!user.isLogin) openLogin()
    else if (isBusy) toast('操作频繁稍等下')
    else if (liked) {
      isBusy = true
      const type = isSet(liked.isPraise) ? 2 : 1
      try {
        await praise({ ...target, type })
        // The item may have been read again meanwhile, with this like or without it.
        const shown = item()
        if (shown && isSet(shown.isPraise) !== (type === 1)) showLike(shown, type)
        tellOthers({ ...target, type })
        return type === 1
      } catch (error) {
        if (!isRefusal(error)) toast('操作失败,请稍后尝试')
      } finally {
        isBusy = false
      }
    }
    return false
  }

  const star = locked(async () => {
    if (!user.isLogin) return openLogin()
    const isCollected = isStar.value
    await add({ ...target, type: isCollected ? 1 : 0 })
    isStar.value = !isCollected
    showToast(isCollected ? '取消收藏' : '收藏成功', { icon: 'success' })
    if (!isCollected) vibrateShort()
    appEvents.emit(`collect_${kind}`)
  })

  return reactive({ isStar, like, star })
}
