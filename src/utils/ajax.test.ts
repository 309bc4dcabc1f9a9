import { createHash } from 'node:crypto'
import { beforeEach, expect, test, vi } from 'vitest'
import { BASE_URL, sign as salt, storageKey } from '@/config'
import { hideNotice, notice, toast } from '@/platform/notices'
import { set } from '@/platform/storage'
import { ajax, defaultAfter } from './ajax'

const server = vi.fn<(url: string, sent: { body?: string; headers: Record<string, string> }) => Promise<Response>>()
const md5 = (text: string) => createHash('md5').update(text).digest('hex')

beforeEach(() => {
  vi.stubGlobal('fetch', server)
  answer({ retCode: '000000', retDesc: '', data: null })
  void set(storageKey.token, 'token-1').catch(() => {})
  notice.text = ''
})

function answer(body: unknown) {
  server.mockReset().mockImplementation(() => Promise.resolve(new Response(typeof body === 'string' ? body : JSON.stringify(body))))
}

function sent() {
  const [url, { body, headers }] = server.mock.lastCall ?? ['', { headers: {} }]
  return { url, body, headers }
}

test('signs exactly the text that is sent', async () => {
  await ajax({ url: '/x', data: { b: { z: 1, a: '猫 & 狗' }, id: undefined, a: [2, 1], Z: null } })
  const { url, body, headers } = sent()
  expect(url).toBe(BASE_URL + '/x')
  expect(body).toBe('{"Z":null,"a":[2,1],"b":{"z":1,"a":"猫 & 狗"}}')
  expect(headers).toMatchObject({ token: 'token-1', sign: md5(body + salt + headers['req-time']), 'user-channel': 'APP' })

  await ajax({ url: '/x' })
  expect(sent()).toMatchObject({ body: '{}', headers: { sign: md5('{}' + salt + sent().headers['req-time']) } })
})

test('sends each field of a query once and signs the unescaped values', async () => {
  await ajax({ url: '/x', method: 'GET', data: { type: 1, id: 'a&id=b#%=c', none: undefined } })
  const { url, body, headers } = sent()
  const plain = `id=a&id=b#%=c&type=1&token=token-1&req-time=${headers['req-time']}`
  expect([...new URL(url).searchParams]).toEqual([
    ['id', 'a&id=b#%=c'],
    ['type', '1'],
    ['token', 'token-1'],
    ['req-time', headers['req-time']],
    ['sign', md5(plain + salt + headers['req-time'])],
  ])
  expect(body).toBeUndefined()
  expect(headers.sign).toBe(md5('{"id":"a&id=b#%=c","type":1}' + salt + headers['req-time']))
})

test('returns the data of the response, with the right type for each field', async () => {
  answer({ retCode: '000000', retDesc: '', data: [{ praiseCount: '5', title: '12', user: { fansCount: '007', canNumber: '1.2w' } }] })
  expect(await ajax({ url: '/x' })).toEqual([{ praiseCount: 5, title: '12', user: { fansCount: 7, canNumber: '1.2w' } }])
  answer({ retCode: '000000', retDesc: '', data: [{ dynamicId: 5, title: 2024, width: 12 }] })
  expect(await ajax({ url: '/x' })).toEqual([{ dynamicId: '5', title: '2024', width: 12 }])
  answer({ retCode: '000000', retDesc: '', data: { status: '10', myRule: '-1', isCheck: 1, mobile: 13800000001, sign: 0, level: '街道', shop: { type: 5, shopLat: '23.1' } } })
  expect(await ajax({ url: '/x' })).toEqual({ status: 10, myRule: -1, isCheck: '1', mobile: '13800000001', sign: 0, level: '街道', shop: { type: '5', shopLat: 23.1 } })
  answer({ retCode: '000000', retDesc: '' })
  expect(await ajax({ url: '/x' })).toBeUndefined()
})

test.each([
  ['an error code', { retCode: '100002', retDesc: '服务器繁忙', data: null }, { message: '服务器繁忙', retCode: '100002' }],
  ['an error code without a message', { retCode: '100003', retDesc: '' }, { message: '{"retCode":"100003","retDesc":""}', retCode: '100003' }],
  ['an error code that is a number', { retCode: 100002, retDesc: '服务器繁忙' }, { message: '服务器繁忙', retCode: '100002' }],
  ['the error page of a proxy', '<html>502</html>', { constructor: TypeError }],
])('%s rejects with the right error, and the log contains no token', async (_name, reply, expected) => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  answer(reply)
  const failure: unknown = await ajax({ url: '/x', method: 'GET' }).catch((error: unknown) => error)
  expect(failure).toMatchObject(expected)
  expect(String(failure) + JSON.stringify(log.mock.calls)).not.toContain('token-1')
  expect(notice.text).toBe('')
})

test('returns a response without an envelope unchanged', () => {
  expect(defaultAfter({ data: { status: 0 }, statusCode: 200, header: {} }, { url: '/x', requestType: 'tencent' })).toEqual({ status: 0 })
})

test('uses the cached response without a network, but not after a single failure', async () => {
  const kept = JSON.stringify({ retCode: '000000', retDesc: '', data: 'kept' })
  vi.stubGlobal('caches', { match: () => Promise.resolve(new Response(kept)) })
  server.mockRejectedValueOnce(new Error('cut off'))
  await expect(ajax({ url: '/petInfo/list' })).rejects.toThrow('cut off')
  expect(notice.text).toBe('')

  server.mockRejectedValue(new Error('cut off'))
  // The message that the data is old must not replace another message.
  toast('没有保存')
  expect(await ajax({ url: '/petInfo/list' })).toBe('kept')
  expect(notice.text).toBe('没有保存')
  hideNotice()
  await ajax({ url: '/petInfo/list' })
  expect(notice.text).toBe('网络连接断开，显示的是上次的内容')
  await expect(ajax({ url: '/x' })).rejects.toThrow('网络连接断开，请检查网络设置')
})
