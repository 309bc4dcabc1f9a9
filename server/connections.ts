import type { Socket } from 'node:net'
import type { FastifyInstance } from 'fastify'

/** So many bytes may wait at all connections together until they are read. Phones read at once, so nobody comes near it who does. */
export const limits = { unread: 256 * 1024 * 1024 }

const open = new Set<Socket>()
/** The end of the latest answer on a connection. */
const answered = new WeakMap<Socket, Promise<unknown>>()

/** Keeps what nobody reads from filling the memory. */
export function limitConnections(app: FastifyInstance): void {
  for (const event of ['connection', 'secureConnection']) {
    app.server.on(event, (socket: Socket) => {
      open.add(socket)
      socket.once('close', () => open.delete(socket))
    })
  }
  // On one connection browsers ask one thing after the other. Whoever asks for a hundred at once gets them so, too.
  app.addHook('onRequest', async ({ raw: { socket } }, { raw }) => {
    const former = answered.get(socket)
    answered.set(socket, new Promise((resolve) => raw.once('close', resolve)))
    await former
    hangUpOnDeafest()
  })
}

/** Once too much is unread, whoever has left the most of it is hung up on. */
export function hangUpOnDeafest(): void {
  greediest(open, ({ writableLength }) => writableLength, limits.unread)?.destroy()
}

/** Whoever holds the most, once all together hold more than they may. So an attacker gives way, and nobody else. */
export function greediest<Holder>(holders: Iterable<Holder>, amountOf: (holder: Holder) => number, most: number): Holder | undefined {
  const all = [...holders]
  if (all.reduce((sum, each) => sum + amountOf(each), 0) <= most) return
  return all.reduce((one, other) => (amountOf(other) > amountOf(one) ? other : one))
}
