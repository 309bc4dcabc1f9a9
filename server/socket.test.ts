// @vitest-environment node
import Fastify from 'fastify'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { enterCall, limits } from './calls.ts'
import { limitConnections, limits as connectionLimits } from './connections.ts'
import { endChannel, noteSignal, takeSeat } from './records/channels.ts'
import { markRead } from './records/chats.ts'
import { groups, newGroup } from './records/groups.ts'
import { bringIn, groupOf, takeOut } from './records/members.ts'
import { keepMessage } from './records/messages.ts'
import { closeSession, closeSessionsOf, openSession } from './records/sessions.ts'
import { commands, enterChat, push } from './socket.ts'
import { change, closeTables } from './tables.ts'
import { testTables } from './testBackend.ts'
import { serveSockets } from './upgrade.ts'

testTables()
const app = Fastify()
let address = ''

beforeAll(async () => {
  limitConnections(app)
  serveSockets(app, { '/': enterChat, '/calls': enterCall })
  address = await app.listen()
})
afterAll(() => app.close())

/** Connects a phone to the chat server. `next` waits for the next frame and returns it, or returns "closed" if the connection has ended. */
function connect(token: string, password = 'lumeko') {
  const socket = new WebSocket(`${address.replace('http', 'ws')}?token=${token}&username=lumeko&password=${password}`, { origin: 'http://page' })
  const received: unknown[] = []
  socket.on('message', (text: Buffer) => received.push(JSON.parse(text.toString()))).on('close', () => received.push('closed'))
  const next = async () => {
    await vi.waitFor(() => expect(received).not.toEqual([]), { timeout: 20_000 })
    return received.shift()
  }
  return { next, socket, send: (frame: object) => socket.send(JSON.stringify(frame)) }
}

async function connectAs(userId: string) {
  const token = change(() => openSession(userId))
  const phone = connect(token)
  expect(await phone.next()).toMatchObject({ command: 6, code: 10007, data: { userId } })
  return { ...phone, token }
}

const frame = (data: object) => ({ command: commands.message, code: 10000, msg: '', data })

test('a connection requires a session and the right password', async () => {
  const { token, send, next } = await connectAs('1')
  send({ cmd: 13, hbbyte: -127 })
  expect(await next()).toMatchObject({ command: 13 })
  for (const refused of [connect(token, 'guess'), connect('guess')]) {
    expect(await refused.next()).toMatchObject({ command: 6, code: 10008 })
    expect(await refused.next()).toBe('closed')
  }
})

test('a message is sent to all phones of its receiver, but only after it is saved', async () => {
  const [one, another, stranger] = [await connectAs('1'), await connectAs('1'), await connectAs('2')]
  expect(() => change(() => {
    push('1', commands.message, { text: 'refused' })
    throw new Error('no')
  })).toThrow('no')
  change(() => push('1', commands.message, { imgUrl: '/bucket/cat.png' }))
  push('2', commands.message, { text: 'for you' })
  for (const phone of [one, another]) expect(await phone.next()).toEqual(frame({ imgUrl: 'http://page/bucket/cat.png' }))
  expect(await stranger.next()).toEqual(frame({ text: 'for you' }))
})

test.each<[string, (phone: Awaited<ReturnType<typeof connectAs>>) => unknown]>([
  ['a logout', ({ token }) => change(() => closeSession(token))],
  ['a new password', () => change(() => closeSessionsOf('3'))],
  ['a month', () => vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 31 * 24 * 3600_000)],
])('a connection is closed after %s', async (_kind, end) => {
  const phone = await connectAs('3')
  end(phone)
  push('3', commands.message, { text: 'secret' })
  expect(await phone.next()).toBe('closed')
})

test('only users who were members when a group message was sent count as its readers, even if they have left and come back', () => {
  const [author, reader, returned, newcomer] = ['1', '2', '3', '4']
  const readers = change(() => {
    const { id: groupId } = groups.put(newGroup({ id: 'group', name: '', avatar: '', userId: author, userIds: [], createDate: 0 }))
    const write = (id: string) => keepMessage({ id, cmd: 11, chatType: 1, msgType: 0, from: author, groupId, content: '', extras: {}, readBody: { readCount: 0, unreadCount: 2 } })
    bringIn(groupOf(groupId), [author, reader, returned])
    write('first')
    takeOut(groupOf(groupId), [returned])
    write('second')
    bringIn(groupOf(groupId), [returned, newcomer])
    return ['first', 'second'].map((id) => [reader, returned, newcomer].filter((userId) => markRead(userId, id)))
  })
  expect(readers).toEqual([[reader, returned], [reader]])
})

test('a stored message that is nested too deeply does not hide the other messages of its chat', async () => {
  const phone = await connectAs('7')
  const extras = JSON.parse(`{"a":${'['.repeat(2500)}${']'.repeat(2500)}}`) as object
  const message = { id: 'deep', from: '7', to: '7', cmd: commands.message, chatType: 2, msgType: 0, content: 'deep' } as const
  change(() => [keepMessage({ ...message, extras }), keepMessage({ ...message, id: 'next', extras: {} })])
  phone.send({ cmd: commands.askRecords, fromUserId: '7' })
  expect(await phone.next()).toMatchObject({ data: { friends: { 7: [{ id: 'next' }, { id: 'deep', content: 'deep', extras: {} }] } } })
})

test('after an invalid message the server still answers the next one', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const phone = await connectAs('5')
  phone.send({ cmd: 19, groupId: 'x'.repeat(2000) })
  phone.send({ cmd: 13 })
  expect(await phone.next()).toMatchObject({ command: 13 })
})

test('a phone that does not read its messages is disconnected', async () => {
  Object.assign(connectionLimits, { unread: 1_000_000 })
  const [deaf, phone] = [await connectAs('8'), await connectAs('8')]
  deaf.socket.pause()
  const text = 'x'.repeat(3_000_000)
  for (let count = 0; count < 8; count++) {
    push('8', commands.message, { text })
    expect(await phone.next()).toEqual(frame({ text }))
  }
  deaf.socket.resume()
  let count = 0
  while ((await deaf.next()) !== 'closed') count++
  expect(count).toBeLessThan(8)
})

test('a phone that logs out of the chat server receives no more messages', async () => {
  const phone = await connectAs('4')
  phone.send({ cmd: 14 })
  expect(await phone.next()).toMatchObject({ command: 14 })
  push('4', commands.message, { text: 'secret' })
  phone.send({ cmd: 13 })
  expect(await phone.next()).toBe('closed')
})

const signal = (msgType: number, [from, to]: [string, string], extras = {}) =>
  change(() => noteSignal({ id: `${msgType}`, from, to, cmd: commands.message, chatType: 2, msgType, content: '', extras }))
const [offered, refused, cancelled] = [100, 101, 103]

test.each<[string, (phone: WebSocket) => void]>([
  ['closes the app', (phone) => phone.close(1000)],
  ['loses the connection', (phone) => phone.terminate()],
])('a phone stops ringing when the caller %s', async (channel, end) => {
  Object.assign(limits, { farewell: 10, silence: 100 })
  const calleeId = `callee of a caller who ${channel}`
  const callee = await connectAs(calleeId)
  const caller = new WebSocket(`${address.replace('http', 'ws')}/calls?token=${change(() => takeSeat(channel))}`)
  await new Promise((resolve) => caller.once('message', resolve))
  signal(offered, ['1', calleeId], { roomId: channel })
  end(caller)
  const cancel = { command: commands.signal, data: { from: '1', to: calleeId, msgType: cancelled, extras: { roomId: channel } } }
  expect(await callee.next()).toMatchObject(cancel)
  expect(await (await connectAs(calleeId)).next(), 'a phone that connects later').toMatchObject(cancel)
})

test('a phone that connects receives the state of its current call', async () => {
  const callSignals = async (userId: string) => {
    const phone = await connectAs(userId)
    phone.send({ cmd: commands.heartbeat })
    const frames = [await phone.next()] as { command: number; data?: object }[]
    while (frames.at(-1)?.command === commands.signal) frames.push((await phone.next()) as { command: number })
    return frames.slice(0, -1).map(({ data }) => data)
  }
  for (const roomId of ['first', 'second']) {
    change(() => takeSeat(roomId))
    signal(offered, ['7', '8'], { roomId })
    expect((await callSignals('8')).at(-1)).toMatchObject({ from: '7', msgType: offered, extras: { roomId } })
    expect(await callSignals('9')).toEqual([])
    signal(refused, ['8', '7'])
    expect((await callSignals('7')).at(-1)).toMatchObject({ from: '8', msgType: refused, extras: { roomId } })
  }
  signal(cancelled, ['9', '8'], { roomId: 'second' })
  expect((await callSignals('8')).at(-1), 'another user cannot cancel the call').toMatchObject({ from: '7', msgType: offered })
  change(() => takeSeat('second'))
  expect(await callSignals('8'), 'the call was answered on another phone').toMatchObject([{ extras: { roomId: 'first' } }])
  change(() => endChannel('first'))
  expect(await callSignals('8'), 'the call is over').toEqual([])
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 31_000)
  for (const user of ['7', '8']) expect(await callSignals(user)).toEqual([])
})

test('hanging up while the disk is full does not crash the server', async () => {
  const logError = vi.spyOn(console, 'error').mockReturnValue()
  const join = async () => {
    const phone = new WebSocket(`${address.replace('http', 'ws')}/calls?token=${change(() => takeSeat('full'))}`)
    await new Promise((resolve) => phone.once('message', resolve))
    return phone
  }
  const [caller, callee] = [await join(), await join()]
  const last = new Promise((resolve) => caller.on('message', (text: Buffer) => text.includes('offline') && resolve('offline')))
  // Closing the database makes every later write fail, as on a full disk.
  closeTables()
  callee.close(1000)
  expect(await last).toBe('offline')
  expect(logError).toHaveBeenCalled()
})
