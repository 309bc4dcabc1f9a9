import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive } from 'vue'
import { bindApi } from '@/api/bindApi'
import { changing } from '@/api/changing'
import { appEvents } from '@/appEvents'
import { useRecord } from './useRecord'

const user = reactive({ userId: 'amy' })
vi.mock('@/store/modules/user', () => ({ useUserStore: () => user }))
const settled = () => new Promise((resolve) => setTimeout(resolve))

function start(options?: Parameters<typeof useRecord>[1]) {
  const answers: { resolve: (value?: object) => void; reject: (error: unknown) => void }[] = []
  const scope = effectScope()
  const record = scope.run(() => useRecord(() => new Promise<object | undefined>((resolve, reject) => answers.push({ resolve, reject })), options))
  if (!record) throw new Error('There is no record')
  return { record, answers }
}

it('keeps the latest record after a failure, and removes it if it was deleted', async () => {
  const { record, answers } = start()
  answers[0]?.reject(new TypeError('Failed to fetch'))
  await settled()
  expect(record).toMatchObject({ value: undefined, hasFailed: true, isGone: false })

  record.load()
  record.load()
  answers[2]?.resolve({ id: 2 })
  await settled()
  answers[1]?.resolve({ id: 1 })
  await settled()
  expect(record).toMatchObject({ value: { id: 2 }, hasFailed: false })

  for (const [error, expected] of [
    [new TypeError('Failed to fetch'), { value: { id: 2 }, hasFailed: false, isGone: false }],
    [Object.assign(new Error('当前人数过多'), { retCode: '100002' }), { value: { id: 2 }, hasFailed: false, isGone: false }],
    [Object.assign(new Error('系统繁忙'), { retCode: '900500' }), { value: { id: 2 }, hasFailed: false, isGone: false }],
    [Object.assign(new Error('已被删除'), { retCode: '100001' }), { value: undefined, hasFailed: false, isGone: true }],
    [Object.assign(new Error('没有权限'), { retCode: '900403' }), { value: undefined, hasFailed: false, isGone: true }],
    [Object.assign(new Error('登录已失效'), { retCode: '12580' }), { value: undefined, hasFailed: true, isGone: false }],
  ] as const) {
    record.load()
    answers.at(-1)?.reject(error)
    await settled()
    expect(record).toMatchObject(expected)
  }

  record.load()
  answers.at(-1)?.resolve(undefined)
  await settled()
  expect(record).toMatchObject({ value: undefined, isGone: true })
})

it('loads again after a lost connection when another request succeeds', async () => {
  const [head, list, refused] = [start(), start(), start()]
  head.answers[0]?.reject(new TypeError('Failed to fetch'))
  list.answers[0]?.reject(new TypeError('Failed to fetch'))
  refused.answers[0]?.reject(Object.assign(new Error('当前人数过多'), { retCode: '100002' }))
  await settled()
  head.record.load()
  head.answers[1]?.resolve({})
  await settled()
  expect([head, list, refused].map(({ answers }) => answers.length)).toEqual([2, 2, 1])
})

it('uses a cached response only until the server responds again', async () => {
  const reply = (data: string) => new Response(JSON.stringify({ retCode: '000000', retDesc: '', data }))
  const server = vi.fn<() => Promise<Response>>().mockRejectedValue(new TypeError('Failed to fetch'))
  vi.stubGlobal('fetch', server)
  vi.stubGlobal('caches', { match: () => Promise.resolve(reply('kept')), open: () => Promise.resolve({ put: () => {}, keys: () => [] }) })
  const record = effectScope().run(() => useRecord(() => bindApi('http://here').post<string>('/petInfo/list', {}, String)))
  await vi.waitFor(() => expect(record?.value).toBe('kept'))
  server.mockResolvedValueOnce(reply('new'))
  appEvents.emit('answered')
  await vi.waitFor(() => expect(record?.value).toBe('new'))
  server.mockClear()
  appEvents.emit('changed', { kind: 'pet' })
  await vi.waitFor(() => expect(server).toHaveBeenCalled())
  await settled()
  expect(record).toMatchObject({ value: 'new', hasFailed: false })
})

it('loads again for another user, unless it fills a form', async () => {
  const started = [start(), start({ forForm: true })]
  for (const { answers } of started) answers[0]?.resolve({ owner: 'amy' })
  await settled()
  user.userId = 'ben'
  await nextTick()
  started[0]?.answers[1]?.reject(new TypeError('Failed to fetch'))
  await settled()
  expect(started.map(({ answers }) => answers.length)).toEqual([2, 1])
  expect(started.map(({ record }) => record.value)).toEqual([undefined, { owner: 'amy' }])

  // The form stays open even if its record was deleted.
  started[1]?.record.load()
  started[1]?.answers[1]?.reject(Object.assign(new Error('已被删除'), { retCode: '100001' }))
  await settled()
  expect(started[1]?.record.value).toEqual({ owner: 'amy' })
})

it('does not undo a change with a response that is older', async () => {
  const { record, answers } = start()
  answers[0]?.resolve({ isLiked: false })
  await settled()
  const tapped = record.value as { isLiked: boolean }
  void changing('order', () => new Promise(() => {}), { isByHand: true })
  record.load()
  let agree = () => {}
  const like = changing('dynamic', () => new Promise<void>((resolve) => (agree = resolve))).then(() => (tapped.isLiked = true))
  answers[1]?.resolve({ isLiked: false })
  await settled()
  agree()
  await like
  await settled()
  expect(record.value).toEqual({ isLiked: true })
  expect(answers).toHaveLength(3)
})
