import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive } from 'vue'
import { appEvents } from '@/appEvents'
import { praise } from '@/api/praise'
import type { Flag } from '@/api/records'
import { add, isLike } from '@/api/star'
import { notice } from '@/platform/notices'
import { useMarks } from './useMarks'

vi.mock('@/api/praise', { spy: true })
vi.mock('@/api/star', { spy: true })
const session = vi.hoisted(() => ({ user: { userId: '', isLogin: true } }))
vi.mock('@/store/modules/user', () => ({ useUserStore: () => session.user }))

const settled = () => new Promise((resolve) => setTimeout(resolve))
let item: { isPraise: Flag; praiseCount: number }
let marks: ReturnType<typeof useMarks>

beforeEach(async () => {
  vi.mocked(isLike).mockResolvedValue(true)
  vi.mocked(praise).mockResolvedValue(undefined)
  vi.mocked(add).mockResolvedValue(undefined)
  session.user = reactive({ userId: '', isLogin: true })
  item = { isPraise: '0', praiseCount: 3 }
  const page = effectScope()
  page.run(() => (marks = useMarks('dynamic', '7', () => item)))
  await settled()
  return () => page.stop()
})

it('likes once, however fast the reader taps, and keeps everything as it was when that fails', async () => {
  const first = marks.like()
  expect(await marks.like()).toBe(false)
  expect([notice.text, await first, item]).toEqual(['操作频繁稍等下', true, { isPraise: 1, praiseCount: 4 }])
  expect(praise).toHaveBeenCalledTimes(1)

  vi.mocked(praise).mockRejectedValueOnce(new Error('正在请求中'))
  await marks.like()
  expect([notice.text, item]).toEqual(['操作失败,请稍后尝试', { isPraise: 1, praiseCount: 4 }])
})

it('shows a like also on an item that was read again meanwhile, and counts it once', async () => {
  for (const reread of [{ isPraise: 0, praiseCount: 3 }, { isPraise: 1, praiseCount: 4 }] as const) {
    item = { isPraise: 0, praiseCount: 3 }
    const liking = marks.like()
    item = { ...reread }
    await liking
    expect(item).toEqual({ isPraise: 1, praiseCount: 4 })
  }
})

it('follows the likes of this very item that were made on other pages', () => {
  for (const [id, genre] of [['7', 1], ['7', 2], ['8', 1]] as const) appEvents.emit('global_like_event', { id, genre, type: 1, from: 'elsewhere' })
  expect(item).toEqual({ isPraise: 1, praiseCount: 4 })
})

it('knows what each reader has collected', async () => {
  expect(marks.isStar).toBe(false)
  session.user.userId = 'amy'
  await settled()
  expect(marks.isStar).toBe(true)
  await marks.star()
  expect(add).toHaveBeenCalledWith({ id: '7', genre: 1, type: 1 })
  expect([marks.isStar, notice.text]).toEqual([false, '取消收藏'])
  await marks.star()
  session.user.userId = ''
  await nextTick()
  expect(marks.isStar).toBe(false)
})
