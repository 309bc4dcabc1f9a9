import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { PostCard } from '@/api/dynamic'
import { search as call, type SearchResult } from '@/api/search'
import { useSearch } from './useSearch'

vi.mock('@/api/search', { spy: true })

const posts = (first: number, count: number) => Array.from({ length: count }, (_, place) => ({ dynamicId: String(first + place) }) as PostCard)
const search = vi.mocked(call)
const settled = () => new Promise((resolve) => setTimeout(resolve))
const asked = () => search.mock.calls.map(([request]) => request)
beforeEach(() => {
  search.mockReset()
  setActivePinia(createPinia())
})

it('searches everything for the first page of results, then only posts, and stops after a page that is not full', async () => {
  search.mockResolvedValueOnce({ dynamicList: posts(1, 4), userList: [{}, {}, {}, {}, {}, {}, {}] })
  search.mockResolvedValueOnce({ dynamicList: posts(5, 3) })
  const { found, ask } = useSearch()
  ask('猫&狗')
  await settled()
  await found.more()
  await found.more()
  await found.more()
  expect(asked()).toEqual([
    { key: '猫&狗', type: undefined, pageNo: 1, pageSize: 10 },
    { key: '猫&狗', type: 6, pageNo: 2, pageSize: 10 },
  ])
  expect(found).toMatchObject({ nomore: true, list: posts(1, 7) })
})

it('finds all posts after a reload, although the server sends at most 100 at a time', async () => {
  search.mockImplementation(({ pageNo = 1, pageSize = 10 }) => {
    const size = Math.min(pageSize, 100)
    return Promise.resolve({ dynamicList: posts(1, 125).slice((pageNo - 1) * size, pageNo * size) })
  })
  const { found, ask } = useSearch()
  ask('猫')
  await settled()
  while (found.list.length < 110) await found.more()
  found.renew()
  await vi.waitFor(() => expect(found.loading).toBe(false))
  while (!found.nomore) await found.more()
  expect(found.list).toHaveLength(125)
})

it('shows only the results for the latest keyword', async () => {
  let answerOld: (result: SearchResult) => void = () => {}
  search.mockReturnValueOnce(new Promise((resolve) => (answerOld = resolve)))
  search.mockResolvedValue({ dynamicList: posts(20, 10) })
  const { found, ask } = useSearch()
  ask('猫')
  ask('狗')
  answerOld({ dynamicList: posts(1, 1) })
  await settled()
  expect(found.list).toMatchObject(posts(20, 10))
  await found.more()
  expect(asked()[2]).toMatchObject({ key: '狗', pageNo: 2 })
})

it('knows whether the search found anything besides posts', async () => {
  const { found, hasOthers, ask } = useSearch()
  search.mockResolvedValueOnce({ userList: [{}] })
  ask('林夏')
  await settled()
  expect(found.nomore).toBe(true)
  expect(hasOthers.value).toBe(true)
  search.mockResolvedValueOnce({})
  ask('恐龙')
  await settled()
  expect(found.nomore).toBe(true)
  expect(hasOthers.value).toBe(false)
})
