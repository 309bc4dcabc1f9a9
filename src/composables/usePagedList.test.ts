import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { effectScope, nextTick, watchEffect } from 'vue'
import { noteCall } from '@/api/kinds'
import { appEvents } from '@/appEvents'
import type { UserInfo } from '@/api/user'
import { useUserStore } from '@/store/modules/user'
import { tidied } from '@/utils/tidied'
import { usePagedList, type Paged, type PageRequest } from './usePagedList'

interface Row {
  id: number
  likes: number
}

/** A server that responds when the test calls `answer`: with the rows at the time of the request, or with the current rows if `looksLate` is true. */
function fakeServer(count: number) {
  const rows: Row[] = Array.from({ length: count }, (_, index) => ({ id: index + 1, likes: 0 }))
  const waiting: { answer: (looksLate?: boolean) => Promise<void>; fail: () => Promise<void> }[] = []
  const asked: PageRequest<Row>[] = []
  const load = (page: PageRequest<Row>) =>
    new Promise<Row[]>((resolve, reject) => {
      const { pageNo, pageSize } = page
      const look = () => rows.slice((pageNo - 1) * pageSize, pageNo * pageSize).map((row) => ({ ...row }))
      const held = look()
      asked.push(page)
      waiting.push({
        answer: async (looksLate) => settle(() => resolve(looksLate ? look() : held)),
        fail: async () => settle(() => reject(new Error('offline'))),
      })
    })
  async function settle(work: () => void) {
    work()
    await new Promise(setImmediate)
  }
  const next = () => waiting.shift() ?? { answer: async () => {}, fail: async () => {} }
  return { rows, load, asked, answer: (looksLate?: boolean) => next().answer(looksLate), fail: () => next().fail(), next, isAsked: () => waiting.length > 0 }
}

beforeEach(() => {
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  setActivePinia(createPinia())
})

function start(count: number, endsOn: 'short' | 'empty' = 'short', isPersonal = false) {
  const server = fakeServer(count)
  let paged!: Paged<Row>
  effectScope().run(() => (paged = usePagedList(server.load, { key: 'id', pageSize: 3, endsOn, isPersonal })))
  const ids = () => paged.list.map(({ id }) => id)
  return { server, paged, ids }
}

describe('pages of a list', () => {
  it('does not undo a like with an older response, and updates the object of the row', async () => {
    const { server, paged } = start(2)
    paged.refresh()
    await server.answer()
    const [tapped] = paged.list as [Row & { note?: string }]
    tapped.note = 'gone by now'
    paged.refresh()
    for (const row of server.rows) row.likes = 1
    appEvents.emit('changed', { kind: 'praise', by: 'this page' })
    tapped.likes = 1
    await server.answer()
    expect(tapped.likes).toBe(1)
    expect(paged.loading).toBe(true)
    for (const row of server.rows) row.likes = 2
    await server.answer(true)
    expect(tapped).toEqual({ id: 1, likes: 2 })
    expect(paged.list[0]).toBe(tapped)
    expect(paged.loading).toBe(false)
  })

  it.each([
    { count: 0, endsOn: 'short', requests: 1 },
    { count: 4, endsOn: 'short', requests: 2 },
    { count: 6, endsOn: 'short', requests: 3 },
    { count: 4, endsOn: 'empty', requests: 3 },
  ] as const)('needs $requests requests for $count rows if the last page is $endsOn', async ({ count, endsOn, requests }) => {
    const { server, paged, ids } = start(count, endsOn)
    paged.more()
    expect(server.asked).toEqual([])
    paged.refresh()
    for (let turn = 0; turn < 5; turn++) {
      await server.answer()
      paged.more(false)
      paged.more(false)
    }
    expect(ids()).toEqual(server.rows.map(({ id }) => id))
    expect(server.asked.map(({ pageNo }) => pageNo)).toEqual(Array.from({ length: requests }, (_, index) => index + 1))
    expect(paged).toMatchObject({ loading: false, nomore: true, hasFailed: false })
  })

  it('continues after a page with an empty row', async () => {
    const pages = [[{ id: '1' }, null, { id: '2' }], [{ id: '3' }]]
    const paged = effectScope().run(() => usePagedList(({ pageNo }) => Promise.resolve(tidied(pages[pageNo - 1]) as { id: string }[]), { key: 'id', pageSize: 3 }))
    await paged?.refresh()
    expect(paged?.nomore).toBe(false)
    await paged?.more()
    expect(paged).toMatchObject({ list: ['1', '2', '3'].map((id) => ({ id })), nomore: true })
  })

  it('requests a failed page again only when the user asks for it', async () => {
    vi.spyOn(console, 'error').mockReturnValue()
    const { server, paged, ids } = start(5)
    paged.refresh()
    await server.fail()
    expect(paged).toMatchObject({ pageNo: 0, loading: false, hasFailed: true })
    paged.more()
    await server.answer()
    paged.more(false)
    await server.fail()
    expect(paged).toMatchObject({ pageNo: 1, loading: false, hasFailed: true, nomore: false })
    paged.more(false)
    expect(server.isAsked()).toBe(false)
    paged.more(true)
    expect(paged.hasFailed).toBe(false)
    await server.answer()
    expect(ids()).toEqual([1, 2, 3, 4, 5])
  })

  it('keeps its rows during a refresh and after a failure, and ignores older responses', async () => {
    vi.spyOn(console, 'error').mockReturnValue()
    const { server, paged, ids } = start(9)
    paged.refresh()
    await server.answer()
    paged.more()
    const latePage = server.next()
    server.rows.unshift({ id: 100, likes: 0 })
    paged.refresh()
    await latePage.answer()
    expect(ids()).toEqual([1, 2, 3])
    expect(paged.loading).toBe(true)
    await server.fail()
    expect(ids()).toEqual([1, 2, 3])
    paged.refresh()
    await server.answer()
    expect(ids()).toEqual([100, 1, 2])
  })

  it('shows none of the old rows after a restart, whichever response comes last', async () => {
    vi.spyOn(console, 'error').mockReturnValue()
    const { server, paged, ids } = start(2)
    paged.refresh()
    await server.answer()
    expect(paged.nomore).toBe(true)
    paged.restart()
    expect(paged).toMatchObject({ list: [], pageNo: 0, nomore: false, loading: true })
    const former = server.next()
    server.rows.splice(0, 2, { id: 7, likes: 0 })
    paged.restart()
    await server.answer()
    await former.fail()
    expect(ids()).toEqual([7])
    expect(paged).toMatchObject({ loading: false, hasFailed: false })
  })

  it('renders again when a field of a row changes', async () => {
    const { server, paged } = start(1)
    paged.refresh()
    await server.answer()
    const seen: (number | undefined)[] = []
    watchEffect(() => void seen.push(paged.list[0]?.likes), { flush: 'sync' })
    const [row] = paged.list
    if (row) row.likes += 1
    expect(seen).toEqual([0, 1])
  })

  it('ends if the server ignores the page number and always sends the same rows', async () => {
    const load = vi.fn(() => Promise.resolve([{ id: 1 }, { id: 2 }, { id: 3 }]))
    const paged = usePagedList(load, { key: 'id', pageSize: 3, endsOn: 'empty' })
    await paged.refresh()
    await paged.more()
    expect(paged.list).toHaveLength(3)
    expect(paged.nomore).toBe(true)
    expect(load.mock.calls.length).toBeLessThan(5)
  })
})

test.each([2, 3])('loads all shown rows again after a change elsewhere, even if the server sends only %i at once', async (most) => {
  let names = ['a', 'b', 'c', 'd', 'e']
  const ofCircles = vi.fn(({ pageNo, pageSize }: PageRequest<{ name: string }>) => {
    for (const path of ['/circleInfo/list', '/commentInfo/list']) noteCall(path)
    const size = Math.min(pageSize, most)
    return Promise.resolve(names.slice((pageNo - 1) * size, pageNo * size).map((name) => ({ name })))
  })
  const paged = effectScope().run(() => usePagedList(ofCircles, { key: 'name', pageSize: 2 }))
  await paged?.refresh()
  await paged?.more()
  names = ['new', 'b', 'c', 'd', 'e']
  appEvents.emit('changed', { kind: 'topic' })
  expect(ofCircles).toHaveBeenCalledTimes(2)
  appEvents.emit('changed', { kind: 'circle' })
  await new Promise(setImmediate)
  expect(paged?.list.slice(0, 4).map(({ name }) => name)).toEqual(['new', 'b', 'c', 'd'])
  await paged?.more()
  expect(paged?.list.at(-1)).toEqual({ name: 'e' })

  names = ['d', 'new', 'b', 'c', 'e']
  appEvents.emit('changed', { kind: 'comment' })
  await new Promise(setImmediate)
  expect(paged?.list.map(({ name }) => name), 'a new comment does not move a row').toEqual(['new', 'b', 'c', 'd', 'e'])
})

test('skips no row after a change elsewhere if the pages are larger than requested', async () => {
  const rows = Array.from({ length: 20 }, (_, id) => ({ id }))
  const load = ({ pageNo }: PageRequest<{ id: number }>) => {
    noteCall('/order/userList')
    return Promise.resolve(rows.slice((pageNo - 1) * 3, pageNo * 3))
  }
  const paged = effectScope().run(() => usePagedList(load, { key: 'id', pageSize: 2, endsOn: 'empty' }))
  await paged?.refresh()
  await paged?.more()
  await paged?.more()
  appEvents.emit('changed', { kind: 'order' })
  await new Promise(setImmediate)
  while (!paged?.nomore) await paged?.more()
  expect(paged.list).toEqual(rows)
})

test('an empty list still counts as completely loaded while it reloads, and tries again later if that fails', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const answers: (() => Promise<{ id: number }[]>)[] = [() => Promise.resolve([]), () => Promise.reject(new TypeError('Failed to fetch')), () => Promise.resolve([{ id: 1 }])]
  const load = () => {
    noteCall('/commentInfo/list')
    return answers.shift()?.() ?? Promise.resolve([])
  }
  const paged = effectScope().run(() => usePagedList(load, { key: 'id' }))
  await paged?.refresh()
  appEvents.emit('changed', { kind: 'comment' })
  expect(paged).toMatchObject({ loading: true, nomore: true })
  await new Promise(setImmediate)
  expect(paged).toMatchObject({ list: [], loading: false, nomore: true })
  appEvents.emit('answered')
  await new Promise(setImmediate)
  expect(paged?.list).toEqual([{ id: 1 }])
})

test('loads all shown pages again when the user returns, but nothing personal for a guest', async () => {
  const { server, paged, ids } = start(8)
  paged.renew()
  await server.answer()
  paged.more()
  await server.answer()
  server.rows.shift()
  paged.renew()
  expect(ids()).toEqual([1, 2, 3, 4, 5, 6])
  await server.answer()
  expect(ids()).toEqual([2, 3, 4, 5, 6, 7])

  for (const row of server.rows) row.likes = 1
  server.rows.unshift({ id: 10, likes: 0 }, { id: 11, likes: 0 })
  paged.renew()
  await server.answer()
  expect(ids()).toEqual([2, 3, 4, 5, 6, 7])
  expect(paged.list[0], 'new values are shown before the new rows').toEqual({ id: 2, likes: 1 })
  await server.answer()
  expect(ids(), 'the new rows do not push out the last ones').toEqual([10, 11, 2, 3, 4, 5, 6, 7])

  vi.spyOn(console, 'error').mockReturnValue()
  server.rows.unshift({ id: 12, likes: 0 })
  paged.renew()
  await server.fail()
  appEvents.emit('answered')
  await server.answer()
  await server.answer()
  expect(ids()[0], 'a new row is also at the top if it was loaded after a failure').toBe(12)

  const personal = start(8, 'short', true)
  personal.paged.renew()
  expect(personal.server.asked).toEqual([])
})

test('shows a failure in the background only when the user waits for more rows', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const { server, paged } = start(9)
  paged.refresh()
  await server.answer()
  appEvents.emit('changed', { kind: 'user' })
  await server.fail()
  expect(paged).toMatchObject({ loading: false, hasFailed: false, nomore: false })
  await paged.more(false)
  expect(paged.hasFailed).toBe(true)
  expect(server.isAsked()).toBe(false)
  void paged.more()
  await server.answer()
  expect(paged).toMatchObject({ hasFailed: false, pageNo: 1 })
})

describe('when another user logs in', () => {
  const logIn = async (userId: string) => {
    await useUserStore().login({ token: userId, userInfo: { userId } as UserInfo })
    await nextTick()
  }

  it('loads all shown rows again and keeps their order', async () => {
    vi.spyOn(console, 'error').mockReturnValue()
    const { server, paged, ids } = start(8)
    await logIn('amy')
    expect(server.asked).toEqual([])
    paged.refresh()
    await server.answer()
    paged.more()
    await server.answer()
    server.rows.unshift({ id: 100, likes: 0 })
    for (const row of server.rows) row.likes = 7

    await logIn('robert')
    expect(ids()).toEqual([1, 2, 3, 4, 5, 6])
    expect(paged.list[0]?.likes).toBe(0)
    await server.fail()
    paged.more(true)
    expect(server.asked.slice(2)).toMatchObject([{ pageNo: 1, pageSize: 6 }, { pageNo: 1, pageSize: 6 }])
    await server.answer()
    expect(ids()).toEqual([1, 2, 3, 4, 5, 100])
    expect(paged.list[0]?.likes).toBe(7)
    while (!paged.nomore) {
      paged.more()
      await server.answer()
    }
    expect(ids()).toEqual([1, 2, 3, 4, 5, 100, 6, 7, 8])
  })

  it('removes the personal rows of the previous user', async () => {
    const { server, paged, ids } = start(2, 'short', true)
    paged.refresh()
    await server.answer()
    await logIn('amy')
    expect(ids()).toEqual([])
    await server.answer()
    expect(ids()).toEqual([1, 2])
  })

  it('replaces the previous user\'s rows when the network is back', async () => {
    vi.spyOn(console, 'error').mockReturnValue()
    const server = fakeServer(2)
    const paged = effectScope().run(() => usePagedList(server.load, { key: 'id', isSteady: true }))
    void paged?.refresh()
    await server.answer()
    await logIn('amy')
    await server.fail()
    server.rows.shift()
    appEvents.emit('answered')
    await server.answer()
    expect(paged?.list.map(({ id }) => id)).toEqual([2])
  })
})

describe('a list that changes while it loads', () => {
  it('keeps added rows and hides removed ones if page 1 arrives after the change', async () => {
    const { server, paged, ids } = start(5)
    paged.refresh()
    paged.remove(2)
    paged.add({ id: 50, likes: 0 })
    await server.answer()
    expect(ids()).toEqual([50, 1, 3])
  })

  it('finds a row that has moved to the previous page because another was deleted', async () => {
    const { server, paged, ids } = start(5)
    paged.refresh()
    await server.answer()
    paged.more()
    server.rows.shift()
    paged.remove(1)
    await server.answer(true)
    expect(ids()).toEqual([2, 3, 5])
    while (!paged.nomore) {
      paged.more()
      await server.answer()
    }
    expect(ids()).toEqual([2, 3, 5, 4])
  })

  it.each(['before the next page is requested', 'while the next page is loading'])('skips no row if other rows are removed from the server\'s list %s', async (when) => {
    const { server, paged, ids } = start(9)
    const takeBack = (count: number) => {
      server.rows.splice(0, count).forEach(() => appEvents.emit('changed', { kind: 'user', by: 'this page' }))
    }
    paged.refresh()
    await server.answer()
    if (when.startsWith('before')) takeBack(2)
    paged.more()
    if (when.startsWith('while')) takeBack(2)
    while (server.isAsked()) {
      await server.answer(true)
      paged.more()
    }
    expect(ids().sort()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9])
  })

  it('neither skips nor repeats a row while rows are loaded, added and removed in random order', async () => {
    vi.spyOn(console, 'error').mockReturnValue()
    for (let seed = 0; seed < 100; seed++) await useWildly(seed)
  })
})

async function useWildly(seed: number) {
  const random = dice(seed)
  const { server, paged, ids } = start(40 + random(10), seed % 2 ? 'empty' : 'short')
  const atFirst = server.rows.map(({ id }) => id)
  const gone = new Set<number>()
  paged.refresh()
  await server.answer()
  for (let step = 0; step < 80; step++) {
    const chosen = server.rows[random(server.rows.length)]
    const act = random(12)
    if (act < 3 && chosen) {
      server.rows.splice(server.rows.indexOf(chosen), 1)
      gone.add(chosen.id)
      if (act) appEvents.emit('changed', { kind: 'dynamic', by: 'this page' })
      paged.remove(chosen.id)
    } else if (act === 3) server.rows.unshift({ id: 1000 + step, likes: 0 })
    else if (act === 4) {
      const own = { id: 2000 + step, likes: 0 }
      server.rows.unshift(own)
      paged.add({ ...own })
    } else if (act === 5) await server.fail()
    else if (act < 9) await server.answer(act === 6)
    else paged.more()
  }
  for (let turn = 0; turn < 60 && !paged.nomore; turn++) {
    paged.more()
    await server.answer()
  }
  expect(paged.nomore, `seed ${seed}`).toBe(true)
  expect(new Set(ids()).size, `seed ${seed}`).toBe(ids().length)
  const inOrder = ids().sort((one, other) => one - other)
  expect(inOrder.filter((id) => id < 1000), `seed ${seed}`).toEqual(atFirst.filter((id) => !gone.has(id)))
}

function dice(seed: number) {
  let state = seed + 1
  return (sides: number) => {
    state = (state * 48271) % 2147483647
    return sides ? state % sides : 0
  }
}
