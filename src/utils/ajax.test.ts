import { createHash } from 'node:crypto'
import { beforeEach, expect, test, vi } from 'vitest'
import { BASE_URL, sign as salt, storageKey } from '@/config'
import { notice } from '@/platform/notices'
import { write } from '@/platform/storage'
import { ajax, defaultAfter, defaultBefore, silentAfter } from './ajax'

const server = vi.fn<(url: string, sent: { body?: string; headers: Record<string, string> }) => Promise<Response>>()
const md5 = (text: string) => createHash('md5').update(text).digest('hex')

beforeEach(() => {
  vi.stubGlobal('fetch', server)
  answer({ retCode: '000000', retDesc: '', data: null })
  void write(storageKey.token, 'token-1').catch(() => {})
  notice.text = ''
})

function answer(body: unknown) {
  server.mockReset().mockImplementation(() => Promise.resolve(new Response(typeof body === 'string' ? body : JSON.stringify(body))))
}

function sent() {
  const [url, { body, headers }] = server.mock.lastCall ?? ['', { headers: {} }]
  return { url, body, headers }
}

test('what is signed is the very text that is sent', async () => {
  await ajax({ url: '/x', data: { b: { z: 1, a: '猫 & 狗' }, id: undefined, a: [2, 1], Z: null } })
  const { url, body, headers } = sent()
  expect(url).toBe(BASE_URL + '/x')
  expect(body).toBe('{"Z":null,"a":[2,1],"b":{"z":1,"a":"猫 & 狗"}}')
  expect(headers).toMatchObject({ token: 'token-1', sign: md5(body + salt + headers['req-time']), 'user-channel': 'APP' })

  await ajax({ url: '/x' })
  expect(sent()).toMatchObject({ body: '{}', headers: { sign: md5('{}' + salt + sent().headers['req-time']) } })
})

test('a query carries each field once, signed in plain and sent escaped', async () => {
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

test('the result is what the reply holds, with counts as numbers', async () => {
  answer({ retCode: '000000', retDesc: '', data: [{ praiseCount: '5', title: '12', user: { fansCount: '007', canNumber: '1.2w' } }] })
  expect(await ajax({ url: '/x' })).toEqual([{ praiseCount: 5, title: '12', user: { fansCount: 7, canNumber: '1.2w' } }])
  answer({ retCode: '000000', retDesc: '' })
  expect(await ajax({ url: '/x' })).toBeUndefined()
})

test.each([
  ['a refusal', { retCode: '100002', retDesc: '服务器繁忙', data: null }, '服务器繁忙'],
  ['a refusal without a text', { retCode: '100003', retDesc: '' }, '{"retCode":"100003","retDesc":""}'],
  ['the error page of a proxy', '<html>502</html>', '操作失败,请稍后尝试'],
])('%s is told, logged without the token, and rejects', async (_name, reply, text) => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  answer(reply)
  await expect(ajax({ url: '/x', method: 'GET' })).rejects.toMatchObject({ message: text, retCode: Object(reply).retCode ?? '' })
  expect(notice.text).toBe(text)
  expect(JSON.stringify(log.mock.calls)).toContain('/x')
  expect(JSON.stringify(log.mock.calls)).not.toContain('token-1')

  notice.text = ''
  await expect(ajax({ url: '/x' }, defaultBefore, silentAfter)).rejects.toThrow(text)
  expect(notice.text).toBe('')
})

test('without an answer the user reads so, and without a network why', async () => {
  server.mockReset().mockRejectedValue(new TypeError('Failed to fetch'))
  await expect(ajax({ url: '/x' })).rejects.toThrow('Failed to fetch')
  expect(notice.text).toBe('操作失败,请稍后尝试')

  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await expect(ajax({ url: '/x' })).rejects.toThrow('Failed to fetch')
  await vi.waitFor(() => expect(notice.text).toBe('网络连接断开，请检查网络设置'))
})

test('a reply without an envelope is given whole', () => {
  expect(defaultAfter({ data: { status: 0 }, statusCode: 200, header: {} }, { url: '/x', requestType: 'tencent' })).toEqual({ status: 0 })
})
