import { computed, reactive } from 'vue'
import { appEvents } from '@/appEvents'
import { genres } from '@/api/praise'
import { add, isLike } from '@/api/star'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { vibrateShort } from '@/utils/device'
import { useAppEvent } from './useAppEvent'
import { useLikes, type Likeable } from './useLikes'
import { useRecord } from './useRecord'
import { useSwitch } from './useSwitch'

/** The like and collect buttons on the page of a post or an article. Changes on other pages update these buttons. */
export function useMarks(kind: 'dynamic' | 'article', id: string, item: () => Likeable | undefined) {
  const target = { id, genre: genres[kind] }
  const user = useUserStore()
  const star = useRecord(async () => Boolean(user.userId) && isLike(target))
  const isStar = computed(() => Boolean(user.userId && star.value))

  const likes = useLikes(
    () => [item()].filter((liked) => liked !== undefined),
    () => target,
    { isQuiet: kind === 'article' },
  )
  const stars = useSwitch(async () => {
    const isCollected = isStar.value
    await add({ ...target, type: isCollected ? 1 : 0 })
    toast(isCollected ? '取消收藏' : '收藏成功', { icon: 'success' })
    if (!isCollected) vibrateShort()
    appEvents.emit(`collect_${kind}`, { id, isStar: !isCollected })
  })
  useAppEvent(`collect_${kind}`, (item) => item.id === id && (star.value = item.isStar))

  async function like() {
    const liked = item()
    if (liked) await likes.toggle(liked)
  }

  return reactive({
    isStar,
    like,
    star: () => stars.toggle(target),
    isLiking: () => likes.isBusy(item() ?? { isPraise: 0, praiseCount: 0 }),
    isStarring: () => stars.isBusy(target),
  })
}
