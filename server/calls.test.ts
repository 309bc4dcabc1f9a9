// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { testBackend } from './testBackend.ts'
import { logIn, post } from './testing.ts'

const backend = testBackend()

/** Connects a phone to a call. `next` waits for the next message and returns it, or returns the close code if the connection has ended. */
function join(token: string) {
  const socket = new WebSocket(`${backend.address.replace('http', 'ws')}/calls?token=${token}`)
  const received: unknown[] = []
  socket.on('message', (text: Buffer) => received.push(JSON.parse(text.toString()))).on('close', (code) => received.push(code))
  const next = async () => {
    await vi.waitFor(() => expect(received).not.toEqual([]), { timeout: 20_000 })
    return received.shift()
  }
  return { next, send: (text: string) => socket.send(JSON.stringify(text)), close: (code: number) => socket.close(code) }
}

test('a call survives a lost connection, and ends when one of the two users leaves', async () => {
  const { token: session } = await logIn(backend, '13800000001')
  const createChannel = () => post<string>(backend, '/agora/createChannel', { channelName: 'b3b1a9a2-7d3c-4a53-9f0e-0d6f7a1c2e11' }, session)
  const { data: first } = await createChannel()
  const caller = join(first)
  expect(await caller.next()).toEqual({ type: 'joined' })
  const { data: second } = await createChannel()
  const callee = join(second)
  expect(await callee.next()).toEqual({ type: 'joined' })
  expect(await callee.next()).toEqual({ type: 'peer', offers: false })
  expect(await caller.next()).toEqual({ type: 'peer', offers: true })
  caller.send('an offer')
  expect(await callee.next()).toBe('an offer')
  callee.send('an answer')
  expect(await caller.next()).toBe('an answer')
  expect((await createChannel()).retDesc).toBe('已在其他设备上接听')

  callee.close(4000)
  const again = join(second)
  expect(await again.next()).toEqual({ type: 'joined' })
  expect(await again.next()).toEqual({ type: 'peer', offers: false })
  expect(await caller.next()).toEqual({ type: 'peer', offers: true })

  again.close(1000)
  expect(await caller.next()).toEqual({ type: 'offline' })
  for (const token of [second, 'guess']) expect(await join(token).next(), token).toBe(4001)
  expect((await createChannel()).retDesc).toBe('通话已结束')
})
