// @vitest-environment node
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { request } from 'node:http'
import { connect } from 'node:net'
import { text } from 'node:stream/consumers'
import { join } from 'node:path'
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import type { LoginReply, UserInfo } from '../src/api/user.ts'
import { getPostPolicy, type Credentials } from '../src/media/postPolicy.ts'
import { clear, get, logIn as logInTo, newFolder, post, startBackend, type Backend, type Path, type Reply } from './testing.ts'

const [data, dist] = [newFolder(), newFolder()]
let backend: Backend

beforeAll(async () => {
  mkdirSync(join(dist, 'assets'))
  writeFileSync(join(dist, 'index.html'), '<head></head><p>Lumeko</p>')
  writeFileSync(join(dist, 'assets', 'main-1.js'), 'meow()')
  backend = await startBackend(data, '--dist', dist)
})
afterAll(async () => {
  rmSync(dist, { recursive: true })
  await clear(data, backend)
})

let lastPhone = 13000000000
const newPhone = () => String(++lastPhone)

const logIn = (mobile = newPhone()) => logInTo(backend, mobile)

const nameOf = async (token: string) => (await get<{ userInfo: UserInfo }>(backend, '/user/getUserInfo', {}, token)).data?.userInfo.userName

describe('requests', () => {
  test('a request without a valid signature is refused', async () => {
    const headers = { 'content-type': 'application/json', 'req-time': '1', sign: '0'.repeat(32) }
    const forged = await fetch(`${backend.address}/api/main/sysConfig/list`, { method: 'POST', body: '{}', headers })
    expect(await forged.json()).toMatchObject({ retDesc: '请求签名有误' })
    const unsigned = await fetch(`${backend.address}/api/main/ruleInfo/getById?id=shiyong`)
    expect(await unsigned.json()).toMatchObject({ retDesc: '请求签名有误' })
    const { data: user } = await logIn().then(({ userInfo }) => get<UserInfo>(backend, '/user/getPortalUserInfo', { userId: userInfo.userId }))
    expect(user.mobile).toBe('')
  })

  test('several requests that arrive together on one connection are all answered', async () => {
    const { hostname, port } = new URL(backend.address)
    const connection = connect(Number(port), hostname)
    const question = 'GET /nowhere HTTP/1.1\r\nHost: x\r\n'
    connection.write(`${question}\r\n${question}\r\n${question}Connection: close\r\n\r\n`)
    expect((await text(connection)).match(/HTTP\/1.1 404/g)).toHaveLength(3)
  })

  test('a request acts for the user of its token, even if its body names another user', async () => {
    const [one, other] = [await logIn(), await logIn()]
    await one.request('/user/upUserName', { name: '猫&狗=100% "一家"', userId: other.userInfo.userId })
    expect(await nameOf(one.token)).toBe('猫&狗=100% "一家"')
    expect(await nameOf(other.token)).toBe(other.userInfo.userName)
  })

  test.each<[string, Path, object, string]>([
    ['without a session', '/user/upUserName', { name: '猫' }, '12580'],
    ['to an unknown path', '/constructor/toString', {}, '100001'],
    ['for an unknown column of the forum', '/questionInfo/squareList', { column: 'toString' }, '100001'],
  ])('a request %s is refused with a message', async (_kind, path, fields, retCode) => {
    const reply = await post(backend, path, fields)
    expect(reply).toEqual({ retCode, retDesc: expect.stringMatching(/\p{Script=Han}/u) as string })
  })

  test('texts and lists have a maximum length', async () => {
    const { token } = await logIn()
    const write = (title: string, content: string) => post(backend, '/articleInfo/add', { title, content, coverImage: {} }, token)
    expect(await write('猫', '猫'.repeat(200_000))).toMatchObject({ retCode: '000000' })
    expect(await write('猫', '猫'.repeat(200_001))).toMatchObject({ retDesc: '内容过长，最多200000字' })
    expect(await write('猫'.repeat(1001), '猫')).toMatchObject({ retDesc: '内容过长，最多1000字' })
    const options = Array.from({ length: 501 }, () => ({ content: '猫' }))
    expect(await post(backend, '/dynamicInfo/add', { content: '猫', voteInfo: { options } }, token)).toMatchObject({ retDesc: '内容过多，最多500项' })
  })

  test('a refused request changes nothing', async () => {
    const { token, userInfo } = await logIn()
    expect(await post(backend, '/user/upUserName', { name: ' ' }, token)).toMatchObject({ retDesc: '昵称为1到20个字' })
    expect(await nameOf(token)).toBe(userInfo.userName)
  })
})

describe('accounts', () => {
  test('a logout ends the session', async () => {
    const { token, userInfo } = await logIn()
    expect(userInfo).toMatchObject({ userName: expect.stringMatching(/./) as string, avatarUrl: expect.stringMatching(/./) as string })
    await post(backend, '/login/quit', {}, token)
    expect(await get(backend, '/user/getUserInfo', {}, token)).toMatchObject({ retCode: '12580' })
  })

  test('a verified code allows one new password, which ends all sessions', async () => {
    const mobile = newPhone()
    const { token } = await logIn(mobile)
    const reset = (password: string) => post(backend, '/login/resetPassword', { mobile, password, passwordValidate: password })
    const logInWith = (password: string) => post<LoginReply>(backend, '/login/passLoginOrRegister', { mobile, password })

    expect(await reset('Miaomiao1')).toMatchObject({ data: { status: false, message: '请先验证手机号' } })
    await post(backend, '/sms/sendSmsNew', { mobile, type: 'resetPwd' })
    expect(await post(backend, '/sms/checkCode', { mobile, smsCode: '000000' })).toMatchObject({ data: { status: false, message: '验证码错误' } })
    expect(await post(backend, '/sms/checkCode', { mobile, smsCode: backend.resetCode })).toMatchObject({ data: { status: true } })
    expect(await reset('miaomiao')).toMatchObject({ data: { status: false } })
    expect(await reset('Miaomiao1')).toMatchObject({ data: { status: true } })
    expect(await reset('Wangwang1')).toMatchObject({ data: { status: false } })
    expect(await reset('Miaomiao1'), 'sent again after a lost response').toMatchObject({ data: { status: true } })

    expect(await get(backend, '/user/getUserInfo', {}, token)).toMatchObject({ retCode: '12580' })
    expect(await logInWith('Wangwang1')).toMatchObject({ retDesc: '手机号或密码错误' })
    expect(await logInWith('Miaomiao1')).toMatchObject({ retCode: '000000' })
  })

  test('a login with an SMS code removes the password that a stranger has set for the phone number', async () => {
    const mobile = newPhone()
    const logInWith = (password: string) => post<LoginReply>(backend, '/login/passLoginOrRegister', { mobile, password })
    const { data: stranger } = await logInWith('Miaomiao1')
    const owner = await logIn(mobile)
    expect(owner.userInfo.userId).toBe(stranger.userInfo.userId)
    expect(await get(backend, '/user/getUserInfo', {}, stranger.token)).toMatchObject({ retCode: '12580' })
    expect(await nameOf(owner.token)).toBe(owner.userInfo.userName)
    expect(await logInWith('Miaomiao1')).toMatchObject({ retDesc: '该账号还没有密码，请使用验证码登录' })
  })

  test('a password cannot be guessed', async () => {
    const mobile = newPhone()
    const logInWith = (password: string) => post<LoginReply>(backend, '/login/passLoginOrRegister', { mobile, password })
    const twice = await Promise.all([logInWith('Miaomiao1'), logInWith('Miaomiao1')])
    expect(twice.map(({ data }) => data.userInfo.userId), 'one account, even if the first request is sent twice').toEqual(Array(2).fill(twice[0].data.userInfo.userId))
    // A reset to the current password succeeds without an SMS code, so attackers could use resets to guess the password. To prevent this,
    // each reset with a wrong password counts as a failed login.
    const reset = (password: string) => post(backend, '/login/resetPassword', { mobile, password, passwordValidate: password })
    const unproven = { data: { status: false, message: '请先验证手机号' } }
    for (let count = 0; count < 3; count++) expect(await logInWith('Wangwang1')).toMatchObject({ retDesc: '手机号或密码错误' })
    for (let count = 0; count < 2; count++) expect(await reset('Wangwang1')).toMatchObject(unproven)
    expect(await logInWith('Miaomiao1')).toMatchObject({ retDesc: '错误次数过多，请稍后再试或使用验证码登录' })
    expect(await reset('Miaomiao1')).toMatchObject(unproven)
  })

  test('creating accounts with a password does not block other requests', async () => {
    let made = 0
    const newcomers = Array.from({ length: 40 }, () => post(backend, '/login/passLoginOrRegister', { mobile: newPhone(), password: 'Miaomiao1' }).then(() => made++))
    await Promise.race(newcomers)
    await get(backend, '/ruleInfo/getById', { id: 'shiyong' })
    expect(made).toBeLessThan(20)
    await Promise.all(newcomers)
  })

  test('a phone number belongs to one account', async () => {
    const mobile = newPhone()
    const bind = async ({ token }: LoginReply) => {
      await post(backend, '/sms/sendSms', { mobile, type: 'bindMob' }, token)
      return post(backend, '/user/bindMobile', { mobile, verCode: backend.smsCode }, token)
    }
    const owner = await logIn()
    expect(await bind(owner)).toMatchObject({ retCode: '000000' })
    expect(await post(backend, '/user/bindMobile', { mobile, verCode: backend.smsCode }, owner.token), 'sent again after a lost response').toMatchObject({ retCode: '000000' })
    expect(await bind(await logIn())).toMatchObject({ retDesc: '该手机号已绑定其他账号' })
  })

  test('following a user twice counts once and sends one notice', async () => {
    const [one, other] = [await logIn(), await logIn()]
    const follow = () => one.request<string>('/attentionInfo/add', { toUserId: other.userInfo.userId })
    const [first, second] = [await follow(), await follow()]
    expect(second.data).toBe(first.data)
    expect(await other.request('/sysMessage/userUnreadCount')).toMatchObject({ data: { fansCount: 1, praiseCount: 0 } })
    expect(await other.request('/sysMessage/userListV2', { type: 8 })).toMatchObject({ data: [{ userName: one.userInfo.userName, ext: '{}' }] })

    await other.request('/attentionInfo/deleteV2', { id: first.data })
    const fans = () => post(backend, '/attentionInfo/getPortalFansListV2', { toUserId: other.userInfo.userId })
    expect(await fans()).toMatchObject({ data: [{ userId: one.userInfo.userId, followId: first.data }] })
    await one.request('/attentionInfo/deleteV2', { id: first.data })
    expect(await fans()).toMatchObject({ data: [] })
    expect(await other.request('/sysMessage/userUnreadCount')).toMatchObject({ data: { fansCount: 0 } })
  })
})

describe('uploads', () => {
  async function formFor(key: string, token: string) {
    const reply = await post<{ credentials: Credentials }>(backend, '/qcloud/sessionCredentialsV2', {}, token)
    const { ak, signAlgorithm, keyTime, signature, policy, sessionToken } = getPostPolicy(reply.data.credentials)
    const form = new FormData()
    const fields = { key, 'q-sign-algorithm': signAlgorithm, 'q-ak': ak, 'q-key-time': keyTime, 'q-signature': signature, policy }
    for (const [name, value] of Object.entries({ ...fields, 'x-cos-security-token': sessionToken })) form.append(name, value)
    form.append('file', new Blob([`${key} of ${token}`]), 'cat.png')
    return form
  }
  async function upload(key: string, token: string, change: (form: FormData) => void = () => {}) {
    const form = await formFor(key, token)
    change(form)
    return (await fetch(`${backend.address}/bucket/`, { method: 'POST', body: form })).status
  }
  const read = (key: string) => fetch(`${backend.address}/bucket/${key}`)

  test('a signed upload is stored', async () => {
    const { token } = await logIn()
    expect(await upload('cat.png', token)).toBe(204)
    const file = await read('cat.png')
    expect(await file.text()).toBe(`cat.png of ${token}`)
    expect(file.headers.get('content-type')).toBe('image/png')
  })

  test('an upload cannot be overwritten, and only its owner can add a small copy', async () => {
    const [owner, stranger] = [(await logIn()).token, (await logIn()).token]
    expect(await upload('small/dog.png', owner), 'a small copy without its original').toBe(403)
    expect(await upload('dog.png', owner)).toBe(204)
    for (const key of ['dog.png', 'dog.jpg', 'small/dog.png', 'small/dog.jpg']) expect(await upload(key, stranger)).toBe(403)
    expect(await upload('dog.png', owner)).toBe(403)

    const push = (token: string, key = 'dog.png') => post(backend, '/dynamicMedia/pushMedia', { mediaUrl: `${backend.address}/bucket/${key}`, type: 1 }, token)
    expect(await push(owner, 'dog.gif')).toMatchObject({ retCode: '000000' })
    await push(stranger)
    expect((await read('small/dog.png')).status).toBe(404)
    await push(owner)
    expect(await (await read('small/dog.png')).text()).toBe(`dog.png of ${owner}`)
    for (const key of ['small/dog.png', 'small/dog.jpg']) {
      expect(await upload(key, owner)).toBe(204)
      expect(await (await read(key)).text()).toBe(`${key} of ${owner}`)
    }
  })

  test.each<[string, (form: FormData) => void, number]>([
    ['a forged signature', (form) => form.set('q-signature', '0'.repeat(40)), 403],
    ['a changed time', (form) => form.set('q-key-time', '1;9999999999'), 403],
    ['the credentials of another user', (form) => form.set('q-ak', '10001.1'), 403],
    ['a file name outside the bucket', (form) => form.set('key', '../world.db'), 400],
    ['a file name that is too long', (form) => form.set('key', `${'a'.repeat(2000)}.png`), 400],
    ['a form without a file', (form) => form.delete('file'), 400],
  ])('refuses %s', async (_kind, change, status) => {
    expect(await upload('bird.png', (await logIn()).token, change)).toBe(status)
  })

  const part = '--x\r\nContent-Disposition: form-data; name='
  const begunForm = `${part}"key"\r\n\r\ncat.png\r\n${part}"file"; filename="cat.png"\r\n\r\nmeow`
  test.each([
    ['a file that is too large', '/bucket/', 'multipart/form-data; boundary=x', 501, '413'],
    ['a record that is too large', '/api/articleInfo/add', 'application/json', 17, '内容过大，无法提交'],
    ['a file without a signature', '/bucket/', 'multipart/form-data; boundary=x', 400, '403'],
    ['a file from a guest', '/api/main/sysFileUpload/upload', 'multipart/form-data; boundary=x', 400, '登录已失效'],
  ])('refuses %s before the upload is complete', async (_kind, path, type, megabytes, said) => {
    const headers = { 'content-type': type, 'content-length': megabytes * 1024 * 1024 }
    const answer = await new Promise((resolve, reject) => {
      const sending = request(backend.address + path, { method: 'POST', headers }, async (response) => resolve(`${response.statusCode} ${await text(response)}`))
      sending.on('error', reject).write(begunForm)
    })
    expect(answer).toContain(said)
  })

  test('an upload may take longer than its signature is valid', async () => {
    const { token } = await logIn()
    const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() - 56_000)
    const form = new Response(await formFor('slow.png', token))
    clock.mockRestore()
    const [type, body] = [form.headers.get('content-type') ?? '', Buffer.from(await form.arrayBuffer())]
    const sending = request(`${backend.address}/bucket/`, { method: 'POST', headers: { 'content-type': type, 'content-length': body.length } })
    const answer = new Promise((resolve) => sending.on('response', ({ statusCode }) => resolve(statusCode)))
    for (const [start, end] of [[0, -70], [-70, -20]]) {
      sending.write(body.subarray(start, end))
      await new Promise((resolve) => setTimeout(resolve, 2100))
    }
    sending.end(body.subarray(-20))
    expect(await answer).toBe(204)
    expect(await (await read('slow.png')).text()).toBe(`slow.png of ${token}`)
  })

  test('invalid forms are refused, and the CORS request before an upload is answered', async () => {
    const send = async (type: string, body: string) => (await fetch(`${backend.address}/bucket/`, { method: 'POST', headers: { 'content-type': type }, body })).status
    expect(await send('multipart/form-data; boundary=x', '--x\r\nno form')).toBe(400)
    expect(await send('multipart/form-data', begunForm), 'a form without a boundary').toBe(400)
    expect(await send('multipart/form-data; boundary=x', begunForm), 'an incomplete form without a signature').toBe(403)
    const asked = await fetch(`${backend.address}/bucket/`, { method: 'OPTIONS', headers: { origin: 'http://elsewhere' } })
    expect(asked.status).toBe(204)
    expect(asked.headers.get('access-control-allow-origin')).toBe('*')
  })
})

test('the app is served with a filled cart and with compressed, cacheable files', async () => {
  const page = await fetch(backend.address)
  expect(await page.text()).toMatch(/^<head><script>.+三文鱼无谷全价猫粮.+<\/script><\/head><p>Lumeko<\/p>$/s)
  const file = await fetch(`${backend.address}/assets/main-1.js`, { headers: { 'accept-encoding': 'br' } })
  expect(await file.text()).toBe('meow()')
  expect(file.headers.get('content-encoding')).toBe('br')
  expect(file.headers.get('cache-control')).toContain('immutable')
  expect((await fetch(`${backend.address}/assets/none.js`)).status).toBe(404)
  expect((await fetch(`${backend.address}/assets/..%2F..%2Findex.html`)).status).toBe(404)
})

test('a text that is too long for a QR code is refused', async () => {
  const statusOf = async (scene: string) => (await fetch(`${backend.address}/api/main/common/miniCode?scene=${encodeURIComponent(scene)}`)).status
  expect(await statusOf('猫'.repeat(100))).toBe(200)
  expect(await statusOf('猫'.repeat(400))).toBe(400)
})

test('no confirmed change is lost when the server is killed', async () => {
  const kept: Reply<LoginReply>[] = []
  const register = async (name: string) => {
    for (let count = 0; ; count++) kept.push(await post<LoginReply>(backend, '/login/wxAppLogin', { code: `${name} ${count}` }))
  }
  const writers = ['a', 'b', 'c', 'd'].map((name) => register(name).catch(() => undefined))
  await expect(startBackend(data)).rejects.toThrow('ended with 1')
  process.kill(backend.pid, 'SIGKILL')
  await Promise.all(writers)

  backend = await startBackend(data)
  expect(kept.length).toBeGreaterThan(100)
  const names = await Promise.all(kept.map(({ data: { token } }) => nameOf(token)))
  expect(names).toEqual(kept.map(({ data: { userInfo } }) => userInfo.userName))

  await backend.stop()
  backend = await startBackend(data, '--reset')
  expect(await nameOf(kept[0]?.data.token ?? '')).toBeUndefined()
})

test('an update keeps the data of earlier versions, and neither uses nor deletes data of an unknown version', async () => {
  const { data: { token, userInfo } } = await post<LoginReply>(backend, '/login/wxAppLogin', { code: 'miaomiao' })
  await backend.stop()
  const file = join(data, 'world.db')
  const setVersion = (version: number) => {
    const content = readFileSync(file)
    // SQLite stores the version at this position.
    content.writeInt32BE(version, 60)
    writeFileSync(file, content)
  }
  setVersion(999)
  await expect(startBackend(data)).rejects.toThrow('ended with 1')

  setVersion(20)
  backend = await startBackend(data)
  expect(await nameOf(token)).toBe(userInfo.userName)
})

test('only a reset deletes broken data, but not the data of a running server', async () => {
  await expect(startBackend(data, '--reset')).rejects.toThrow('ended with 1')
  await backend.stop()
  const file = join(data, 'world.db')
  writeFileSync(file, 'broken')
  await expect(startBackend(data)).rejects.toThrow('ended with 1')
  expect(readFileSync(file, 'utf8')).toBe('broken')
  backend = await startBackend(data, '--reset')
  expect(readFileSync(file, 'utf8')).not.toBe('broken')
})
