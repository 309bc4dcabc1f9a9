import type { IncomingMessage } from 'node:http'
import type { WebSocket } from 'ws'
import type { SentMessage } from '../src/api/imMessage.ts'
import { imAccess } from '../src/config.ts'
import type { History } from '../src/socket/commands.ts'
import { withHost } from './addresses.ts'
import { inputOf, type Input } from './family.ts'
import { newsOfCalls } from './records/channels.ts'
import { historyOf, markRead } from './records/chats.ts'
import { sentOf } from './records/messages.ts'
import { userOfToken } from './records/sessions.ts'
import { afterSave, change } from './tables.ts'
import { say } from './upgrade.ts'

/** A message from the chat server to the app. */
interface Frame {
  command: number
  code: number
  msg: string
  data?: unknown
}

export const commands = { login: 6, message: 11, heartbeat: 13, logout: 14, askRecords: 19, records: 20, signal: 22, read: 24, receipt: 25 } as const
const codes = { done: 10000, loggedIn: 10007, refused: 10008 } as const

interface Connection {
  userId: string
  token: string
  /** The origin of the page that opened the socket. In the sent data, the addresses of the backend's own files start with it. */
  host: string
}

/** The open sockets. A user can have several, one for each phone or window. */
const connections = new Map<WebSocket, Connection>()

/** Sends data to all open sockets of a user. During a transaction it waits until the changes are saved. */
export function push(userId: string, command: number, data: object): void {
  afterSave(() => {
    for (const [socket, connection] of connections) {
      if (connection.userId === userId && isStillIn(socket, connection)) send(socket, { command, code: codes.done, msg: '', data }, connection.host)
    }
  })
}

/** Logs a phone in to the chat server and handles its messages. */
export function enterChat(socket: WebSocket, query: URLSearchParams, { headers }: IncomingMessage): void {
  const token = query.get('token') ?? ''
  const userId = userOfToken(token)
  const hasAccess = query.get('username') === imAccess.userName && query.get('password') === imAccess.password
  if (!userId || !hasAccess) {
    send(socket, { command: commands.login, code: codes.refused, msg: '登录失败' })
    return socket.close()
  }

  const connection = { userId, token, host: headers.origin ?? '' }
  connections.set(socket, connection)
  socket.on('close', () => connections.delete(socket))
  socket.on('message', (frame) => {
    try {
      if (isStillIn(socket, connection)) answer(socket, connection, inputOf(JSON.parse(frame instanceof Buffer ? frame.toString() : '')))
    } catch (error) {
      console.error('A message from the app could not be handled', error)
    }
  })
  send(socket, { command: commands.login, code: codes.loggedIn, msg: '登录成功', data: { userId } })
  for (const signal of newsOfCalls(userId)) send(socket, { command: commands.signal, code: codes.done, msg: '', data: { ...signal, cmd: commands.signal } }, connection.host)
}

function answer(socket: WebSocket, { userId, host }: Connection, input: Input): void {
  const command = input.number('cmd')
  if (command === commands.heartbeat || command === commands.logout) send(socket, { command, code: codes.done, msg: '' })
  if (command === commands.logout) connections.delete(socket)
  if (command === commands.askRecords) send(socket, { command: commands.records, code: codes.done, msg: '', data: recordsFor(userId, input) }, host)
  if (command === commands.read) noteReading(userId, input.text('msgId'))
}

/** Returns true if the user of the socket is still logged in. Otherwise closes the socket. */
function isStillIn(socket: WebSocket, { token }: Connection): boolean {
  const isIn = connections.has(socket) && !!userOfToken(token)
  if (!isIn) socket.close()
  return isIn
}

function send(socket: WebSocket, frame: Frame, host = ''): void {
  say(socket, withHost(JSON.stringify(frame), host))
}

const largestAnswer = 100

/** Returns messages of one chat from between two times, the latest first. */
function recordsFor(userId: string, input: Input): History {
  const groupId = input.text('groupId')
  const id = groupId || input.text('fromUserId')
  const found = historyOf({ userId, id, type: groupId ? '群' : '用户' }, input.number('beginTime'), input.number('endTime', Infinity))
  const rows: SentMessage[] = []
  const count = Math.min(input.number('count', 10), largestAnswer)
  for (const message of found) if (rows.push(sentOf(message)) >= count) break
  return groupId ? { groups: { [id]: rows } } : { friends: { [id]: rows } }
}

function noteReading(userId: string, messageId: string): void {
  const news = change(() => markRead(userId, messageId))
  if (news) push(news.to, commands.receipt, news.receipt)
}
