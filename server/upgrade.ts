import type { IncomingMessage } from 'node:http'
import type { FastifyInstance } from 'fastify'
import { WebSocketServer, type WebSocket } from 'ws'
import { hangUpOnDeafest } from './connections.ts'

type Enter = (socket: WebSocket, query: URLSearchParams, request: IncomingMessage) => void

/** Reads one message at a time from each client. Otherwise, a client that sends a thousand messages at once would delay all others. */
const server = new WebSocketServer({ noServer: true, maxPayload: 256 * 1024, allowSynchronousEvents: false })

/** Sends a text. If too much sent data is still unread, closes the connection with the most unread data. */
export function say(socket: WebSocket | undefined, text: string): void {
  if (!socket) return
  socket.send(text)
  hangUpOnDeafest()
}

/** Serves WebSockets on the port of the app. `doors` contains, for each path, the function that handles a new WebSocket. */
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
