import type { AddressInfo } from 'node:net'
import { WebSocketServer, type WebSocket } from 'ws'
import { imAccess } from '../src/config.ts'
import { userOfToken } from './sessions.ts'

/** Frames are {command, code, msg, data}, as the chat server sends them. */
const commands = { login: 6, heartbeat: 13, logout: 14 } as const
const codes = { done: 10000, loggedIn: 10007, refused: 10008 } as const

/** Opens the chat server's door and resolves with its port. */
export async function openSocket(port: number): Promise<{ port: number; close: () => void }> {
  const server = new WebSocketServer({ host: '127.0.0.1', port })
  await new Promise((resolve, reject) => server.once('listening', resolve).once('error', reject))

  server.on('connection', (socket, request) => {
    socket.on('error', (error) => console.error('A socket failed', error))
    const query = new URL(request.url ?? '', 'ws://host').searchParams
    const userId = userOfToken(query.get('token') ?? '')
    const hasAccess = query.get('username') === imAccess.userName && query.get('password') === imAccess.password
    if (!userId || !hasAccess) return answer(socket, commands.login, codes.refused, '登录失败')

    answer(socket, commands.login, codes.loggedIn, '登录成功', { userId })
    socket.on('message', (frame) => {
      const command = readCommand(frame instanceof Buffer ? frame.toString() : '')
      if (command === commands.heartbeat || command === commands.logout) answer(socket, command, codes.done, '')
    })
  })

  const close = () => {
    for (const socket of server.clients) socket.terminate()
    server.close()
  }
  return { port: (server.address() as AddressInfo).port, close }
}

function answer(socket: WebSocket, command: number, code: number, msg: string, data?: object): void {
  socket.send(JSON.stringify({ command, code, msg, data }))
}

function readCommand(text: string): unknown {
  try {
    return (JSON.parse(text) as { cmd?: unknown } | null)?.cmd
  } catch {
    return undefined
  }
}
