import { expect, it, vi } from 'vitest'
import type { SysMessage } from '@/api/notice'
import { openPage } from '@/platform/pageStack'
import { actionOf } from './actionOf'
import { openNotice } from './openNotice'

vi.mock('@/platform/pageStack', { spy: true })

const notice = (fields: object) => ({ userId: 'u', businessId: 'b', isRead: '0', ext: {}, ...fields }) as SysMessage

it('shows the right text for a notice, and opens the item that it is about', () => {
  vi.mocked(openPage).mockReturnValue(undefined)
  const cases: [fields: object, action: string, opened?: [string, object]][] = [
    [{ businessType: 1, type: 3 }, '评论了你的动态', ['pages/dynamicInfo/index', { busId: 'b' }]],
    [{ businessType: 1, type: 4, ext: { dynInfo: { type: '3' } } }, '在动态中@了你', ['pagesSub/swiperVideo/swiperVideo', { id: 'b' }]],
    [{ businessType: 1, type: 2 }, '', ['pages/dynamicInfo/index', { busId: 'b' }]],
    [{ businessType: 2, type: 5 }, '评论了你的文章', ['pages/home/article/index', { id: 'b' }]],
    [{ businessType: 2, type: 4 }, '在文章中@了你', ['pages/home/article/index', { id: 'b' }]],
    [{ businessType: 3, type: 3 }, '回复了你的评论', ['pagesSub/comment/detail', { busId: 'b', commentId: 'b' }]],
    [{ businessType: 6, type: 8 }, '', ['pages/my/my-info', { id: 'u' }]],
    [{ businessType: '回答', type: 3 }, '评论了你的回答', ['pagesSub/forum/solution/detail', { id: 'b' }]],
    [{ businessType: '问答', type: '回答' }, '回答了你的提问', ['pagesSub/forum/question/detail', { id: 'b' }]],
    // A notice about a pet opens no page.
    [{ businessType: 4, type: 2 }, ''],
  ]
  for (const [fields, action, opened] of cases) {
    const told = notice(fields)
    vi.mocked(openPage).mockClear()
    openNotice(told)
    const which = JSON.stringify(fields)
    expect(actionOf(told), which).toBe(action)
    expect(vi.mocked(openPage).mock.calls, which).toEqual(opened ? [opened] : [])
    expect(told.isRead, which).toBe('1')
  }
})
