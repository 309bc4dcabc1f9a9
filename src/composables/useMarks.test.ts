import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive } from 'vue'
import { appEvents } from '@/appEvents'
import { praise } from '@/api/praise'
import type { Flag } from '@/api/records'
import { add, isLike } from '@/api/star'
import { notice } from '@/platform/notices'
import { vibrateShort } from '@/utils/device'
import { useMarks } from './useMarks'

vi.mock('@/api/praise', { spy: true })
vi.mock('@/api/star', { spy: true })
vi.mock('@/utils/device', { spy: true })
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

it('counts a like once, even if the item was loaded again meanwhile', async () => {
  for (const reread of [{ isPraise: 0, praiseCount: 3 }, { isPraise: 1, praiseCount: 4 }] as const) {
    item = { isPraise: 0, praiseCount: 3 }
    const liking = marks.like()
    item = { ...reread }
    await liking
    expect(item).toEqual({ isPraise: 1, praiseCount: 4 })
  }
})

it('shows the likes that the same item gets on other pages', () => {
  for (const [id, genre] of [['7', 1], ['7', 2], ['8', 1]] as const) appEvents.emit('global_like_event', { id, genre, type: 1 })
  expect(item).toEqual({ isPraise: 1, praiseCount: 4 })
})

it('shows whether the current user has collected the item', async () => {
  expect(marks.isStar).toBe(false)
  session.user.userId = 'amy'
  await settled()
  expect(marks.isStar).toBe(true)
  await marks.star()
  expect(add).toHaveBeenCalledWith({ id: '7', genre: 1, type: 1 })
  expect(marks.isStar).toBe(false)
  expect(notice.text).toBe('取消收藏')
  await marks.star()
  session.user.userId = ''
  await nextTick()
  expect(marks.isStar).toBe(false)
})

it.each([['dynamic', 1], ['article', 0]] as const)('after a like of a %s, the phone vibrates %i times', async (kind, times) => {
  vi.mocked(vibrateShort).mockClear()
  const page = effectScope()
  await page.run(() => useMarks(kind, '8', () => item))?.like()
  expect(vibrateShort).toHaveBeenCalledTimes(times)
  page.stop()
})
