// @vitest-environment node
import Fastify from 'fastify'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { enterCall, limits } from './calls.ts'
import { noteOffer, takeSeat } from './records/channels.ts'
import { closeSession, closeSessionsOf, openSession } from './records/sessions.ts'
import { commands, enterChat, push } from './socket.ts'
import { change } from './tables.ts'
import { testTables } from './testBackend.ts'
import { serveSockets } from './upgrade.ts'

testTables()
const app = Fastify()
let address = ''

beforeAll(async () => {
  serveSockets(app, { '/': enterChat, '/calls': enterCall })
  address = await app.listen()
})
afterAll(() => app.close())

/** Connects a phone. `next` waits for what it gets: a frame, or "closed". */
function connect(token: string, password = 'lumeko') {
  const socket = new WebSocket(`${address.replace('http', 'ws')}?token=${token}&username=lumeko&password=${password}`, { origin: 'http://page' })
  const heard: unknown[] = []
  socket.on('message', (text: Buffer) => heard.push(JSON.parse(text.toString()))).on('close', () => heard.push('closed'))
  const next = async () => {
    await vi.waitFor(() => expect(heard).not.toEqual([]))
    return heard.shift()
  }
  return { next, send: (frame: object) => socket.send(JSON.stringify(frame)) }
}

async function comeIn(userId: string) {
  const token = change(() => openSession(userId))
  const phone = connect(token)
  expect(await phone.next()).toMatchObject({ command: 6, code: 10007, data: { userId } })
  return { ...phone, token }
}

const frame = (data: object) => ({ command: commands.message, code: 10000, msg: '', data })

test('only who has a session and the access comes in; the heartbeat is answered', async () => {
  const { token, send, next } = await comeIn('1')
  send({ cmd: 13, hbbyte: -127 })
  expect(await next()).toMatchObject({ command: 13 })
  expect(await connect(token, 'guess').next()).toMatchObject({ command: 6, code: 10008 })
  expect(await connect('guess').next()).toMatchObject({ command: 6, code: 10008 })
})

test('a frame reaches every phone of its user and nobody else, once what it tells is saved', async () => {
  const [one, another, stranger] = [await comeIn('1'), await comeIn('1'), await comeIn('2')]
  expect(() => change(() => {
    push('1', commands.message, { text: 'refused' })
    throw new Error('no')
  })).toThrow('no')
  change(() => push('1', commands.message, { imgUrl: '/bucket/cat.png' }))
  push('2', commands.message, { text: 'for you' })
  for (const phone of [one, another]) expect(await phone.next()).toEqual(frame({ imgUrl: 'http://page/bucket/cat.png' }))
  expect(await stranger.next()).toEqual(frame({ text: 'for you' }))
})

test.each<[string, (phone: Awaited<ReturnType<typeof comeIn>>) => unknown]>([
  ['a logout', ({ token }) => change(() => closeSession(token))],
  ['a new password', () => change(() => closeSessionsOf('3'))],
  ['a month', () => vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 31 * 24 * 3600_000)],
])('after %s a phone gets nothing more', async (_kind, end) => {
  const phone = await comeIn('3')
  end(phone)
  push('3', commands.message, { text: 'secret' })
  expect(await phone.next()).toBe('closed')
})

test('a frame that nobody can read changes nothing for the others', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const phone = await comeIn('5')
  phone.send({ cmd: 19, groupId: 'x'.repeat(2000) })
  phone.send({ cmd: 13 })
  expect(await phone.next()).toMatchObject({ command: 13 })
})

test('a phone that says goodbye gets nothing more', async () => {
  const phone = await comeIn('4')
  phone.send({ cmd: 14 })
  expect(await phone.next()).toMatchObject({ command: 14 })
  push('4', commands.message, { text: 'secret' })
  phone.send({ cmd: 13 })
  expect(await phone.next()).toBe('closed')
})

test.each<[string, (phone: WebSocket) => void]>([
  ['closes the app', (phone) => phone.close(1000)],
  ['has a dead battery', (phone) => phone.terminate()],
])('a phone rings no longer when who calls %s', async (channel, end) => {
  Object.assign(limits, { farewell: 10, silence: 100 })
  const callee = await comeIn('6')
  const caller = new WebSocket(`${address.replace('http', 'ws')}/calls?token=${change(() => takeSeat(channel))}`)
  await new Promise((resolve) => caller.once('message', resolve))
  const offer = { id: 'offer', from: '1', to: '6', cmd: commands.message, chatType: 2, msgType: 0, content: '[语音通话]', extras: { roomId: channel } } as const
  change(() => noteOffer(channel, offer))
  end(caller)
  expect(await callee.next()).toMatchObject({ command: commands.signal, data: { from: '1', to: '6', msgType: 103, extras: { roomId: channel } } })
})
