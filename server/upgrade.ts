import type { IncomingMessage } from 'node:http'
import type { FastifyInstance } from 'fastify'
import { WebSocketServer, type WebSocket } from 'ws'
import { hangUpOnDeafest } from './connections.ts'

type Enter = (socket: WebSocket, query: URLSearchParams, request: IncomingMessage) => void

/** One frame at a time, so that whoever sends a thousand at once doesn't keep the others waiting. */
const server = new WebSocketServer({ noServer: true, maxPayload: 256 * 1024, allowSynchronousEvents: false })

/** Sends a text. If too much waits to be read by then, whoever has left the most of it is hung up on. */
export function say(socket: WebSocket | undefined, text: string): void {
  if (!socket) return
  socket.send(text)
  hangUpOnDeafest()
}

/** Opens sockets on the page's own port: a phone that was asked about the certificate there isn't asked about another one's. */
export function serveSockets(app: FastifyInstance, doors: Record<string, Enter>): void {
  app.server.on('upgrade', (request, connection, head) => {
    const [path = '', query] = (request.url ?? '').split('?')
    const enter = doors[path]
    if (!enter) return connection.destroy()
    server.handleUpgrade(request, connection, head, (socket) => {
      socket.on('error', (error) => console.error('A socket failed', path, error))
      enter(socket, new URLSearchParams(query), request)
    })
  })
  app.addHook('preClose', (done) => {
    for (const socket of server.clients) socket.terminate()
    done()
  })
}
