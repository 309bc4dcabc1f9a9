import type { Socket } from 'node:net'
import type { FastifyInstance } from 'fastify'

/** The most bytes that clients may leave unread on all connections together. Normal phones read at once and stay far below this limit. */
export const limits = { unread: 256 * 1024 * 1024 }

const open = new Set<Socket>()
/** For each connection, a promise that resolves when the latest response has ended. */
const answered = new WeakMap<Socket, Promise<unknown>>()

/** Prevents responses that clients don't read from filling the memory. */
export function limitConnections(app: FastifyInstance): void {
  for (const event of ['connection', 'secureConnection']) {
    app.server.on(event, (socket: Socket) => {
      open.add(socket)
      socket.once('close', () => open.delete(socket))
    })
  }
  // Waits until the previous response on this connection has ended. Browsers do this themselves, but other clients could send many requests
  // at once without reading the responses.
  app.addHook('onRequest', async ({ raw: { socket } }, { raw }) => {
    const former = answered.get(socket)
    answered.set(socket, new Promise((resolve) => raw.once('close', resolve)))
    await former
    hangUpOnDeafest()
  })
}

/** If too many bytes are unread, closes the connection with the most unread bytes. */
export function hangUpOnDeafest(): void {
  greediest(open, ({ writableLength }) => writableLength, limits.unread)?.destroy()
}

/** If the sum of all amounts exceeds `most`, returns the holder with the largest amount. */
export function greediest<Holder>(holders: Iterable<Holder>, amountOf: (holder: Holder) => number, most: number): Holder | undefined {
  const all = [...holders]
  if (all.reduce((sum, each) => sum + amountOf(each), 0) <= most) return
  return all.reduce((one, other) => (amountOf(other) > amountOf(one) ? other : one))
}
