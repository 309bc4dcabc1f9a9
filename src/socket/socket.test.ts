import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { IMSocket } from '.'
import { FakeSocket, fakeSockets } from './testing'

/** The command numbers of the frames that the socket has passed on to the app. */
const heard: number[] = []
let socket: IMSocket

beforeEach(() => {
  vi.useFakeTimers()
  fakeSockets()
  heard.length = 0
  socket = new IMSocket({ status: () => {}, login: () => {}, frame: ({ command }) => heard.push(command) })
  socket.login({ token: 'A', userId: 'amy' })
})
afterEach(() => {
  vi.useRealTimers()
})

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const beats = ({ sent }: FakeSocket) => sent.filter(({ cmd }) => cmd === 13).length

test('sends heartbeats, and opens a lost connection again until it works', async () => {
  expect(FakeSocket.last.address).toContain('?token=A&username=lumeko&password=lumeko')
  FakeSocket.last.letIn()
  await pass(11)
  expect(socket.isOnline).toBe(true)
  expect(beats(FakeSocket.last)).toBe(2)
  FakeSocket.last.cut()
  expect(socket.isOnline).toBe(false)
  await pass(5)
  FakeSocket.last.cut()
  await pass(5)
  expect(FakeSocket.all).toHaveLength(3)
  FakeSocket.last.letIn()
  expect(socket.isOnline).toBe(true)
})

test('replaces the connection when the server stops answering heartbeats', async () => {
  const old = FakeSocket.last
  old.letIn()
  await pass(5)
  old.say(13)
  await pass(20)
  expect(FakeSocket.all).toHaveLength(2)
  expect(old.readyState).toBe(3)
  old.say(11)
  expect(heard).toEqual([])
})

test('checks the connection when the user returns, and replaces it if it was lost in the background', async () => {
  const old = FakeSocket.last
  old.letIn()
  await pass(5)
  old.say(13)
  socket.oneHeart()
  old.say(13)
  await pass(3)
  expect(FakeSocket.all).toHaveLength(1)
  socket.oneHeart()
  await pass(5)
  expect(FakeSocket.all).toHaveLength(2)
  expect(old.readyState).toBe(3)
})

test('tests the connection with another request if the server never answers heartbeats', async () => {
  FakeSocket.last.letIn()
  await pass(31)
  expect(FakeSocket.all).toHaveLength(1)
  expect(FakeSocket.last.sent.at(-1)).toMatchObject({ cmd: 19 })
  await pass(31)
  expect(FakeSocket.all).toHaveLength(2)
})

test('repeats a login that has had no response for more than ten seconds', async () => {
  await pass(10)
  expect(FakeSocket.all).toHaveLength(1)
  await pass(5)
  expect(FakeSocket.all).toHaveLength(2)
})

test('after a refused login, tries again only when the user returns', async () => {
  FakeSocket.last.say(6, { code: 10008 })
  expect(FakeSocket.last.readyState).toBe(3)
  await pass(60)
  expect(FakeSocket.all).toHaveLength(1)
  socket.oneHeart()
  expect(FakeSocket.all).toHaveLength(2)
})

test.each([["the server's response", 0], ['three seconds', 3]])('ignores messages after the logout, and closes the socket after %s', async (_until, seconds) => {
  const { last } = FakeSocket
  last.letIn()
  socket.logout()
  last.say(11)
  expect(heard).toEqual([])
  expect(last.readyState).toBe(1)
  expect(last.sent.at(-1)).toEqual({ cmd: 14, userId: 'amy' })
  if (seconds) await pass(seconds)
  else last.say(14)
  expect(last.readyState).toBe(3)
  await pass(60)
  socket.oneHeart()
  expect(FakeSocket.all).toHaveLength(1)
})

test('sends one history request at a time, and ignores a response that arrives after the timeout', async () => {
  const answers: unknown[] = []
  const ask = (fromUserId: string) => socket.getHistory({ fromUserId }).then(({ data }) => answers.push(data), () => answers.push('failed'))
  const asked = () => FakeSocket.last.sent.filter(({ cmd }) => cmd === 19).map(({ fromUserId }) => fromUserId)
  FakeSocket.last.letIn()
  void ask('bob')
  void ask('cat')
  await pass(0)
  expect(asked()).toEqual(['bob'])
  const old = FakeSocket.last
  old.say(20, { data: 'of bob' })
  await pass(0)
  expect(answers).toEqual(['of bob'])
  expect(asked()).toEqual(['bob', 'cat'])
  await pass(4)
  for (let beat = 0; beat < 6; beat++) {
    old.say(13)
    await pass(5)
  }
  expect(answers).toEqual(['of bob', 'failed'])
  FakeSocket.last.letIn()
  void ask('dan')
  await pass(0)
  old.say(20, { data: 'of cat' })
  FakeSocket.last.say(20, { data: 'of dan' })
  await pass(0)
  expect(answers).toEqual(['of bob', 'failed', 'of dan'])
})
