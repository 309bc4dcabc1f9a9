import { imAccess, IMConfig } from '@/config'
import { heartbeat, history, loginCodes, logout, resCmdTypes, type Frame, type History, type HistoryWish } from './commands'

/** In milliseconds: the time between two heartbeats, and the time limits for the server's responses. `goodbye` is the limit for a logout. */
export const limits = { beat: 5000, login: 10_000, history: 30_000, goodbye: 3000 }

export const connectEnum = { offline: 0, online: 1, connecting: 2 } as const
export type ConnectStatus = (typeof connectEnum)[keyof typeof connectEnum]

export interface Session {
  token: string
  userId: string
}

interface Events {
  status: (status: ConnectStatus) => void
  /** Called when the server has accepted the login. */
  login: (answer: Frame) => void
  frame: (frame: Frame) => void
}

interface Question {
  resolve: (answer: Frame<History>) => void
  reject: (error: Error) => void
  timer: ReturnType<typeof setTimeout>
}

interface Link {
  socket: WebSocket
  isOnline: boolean
  openedAt: number
  /** When the first heartbeat since the last frame from the server was sent. The app uses this time to notice a broken connection. */
  askedAt?: number
  question?: Question
}

/**
 * The app's connection to the chat server. Between `login` and `logout`, a timer sends heartbeats and opens a new socket whenever the
 * connection is broken. If the server refuses the login, the timer stops until `oneHeart` or `login` tries again.
 */
export class IMSocket {
  private session?: Session
  private link?: Link
  private timer?: ReturnType<typeof setInterval>
  /**
   * True once the server has answered a heartbeat. Some servers never answer heartbeats, so their silence doesn't mean that the connection
   * is lost.
   */
  private answersBeats = false
  private turn: Promise<unknown> = Promise.resolve()

  constructor(private readonly on: Events) {}

  get isOnline(): boolean {
    return Boolean(this.link?.isOnline)
  }

  login(session: Session): void {
    this.stop()
    this.session = session
    this.open()
  }

  /** Logs out, and closes the socket. If the app was online, it first waits for the server to confirm the logout, for at most `limits.goodbye`. */
  logout(): void {
    const { link, session } = this
    this.session = undefined
    this.link = undefined
    this.stop()
    if (!link) return
    this.release(link)
    this.on.status(connectEnum.offline)
    const close = () => link.socket.close(1000)
    if (!link.isOnline || !session) return close()
    const timer = setTimeout(close, limits.goodbye)
    link.socket.onmessage = ({ data }: MessageEvent<string>) => {
      if (readFrame(data)?.command !== resCmdTypes.logout) return
      clearTimeout(timer)
      close()
    }
    link.socket.send(JSON.stringify(logout(session.userId)))
  }

  /**
   * Checks the connection now. Called when the phone connects to a network, and when the user returns to the app: iPhones can drop the
   * connection in the background without an event.
   */
  oneHeart(): void {
    const { link } = this
    if (!this.session) return
    // An earlier heartbeat may have had no response only because the app was in the background. So the wait starts again.
    if (link) link.askedAt = undefined
    this.beat()
    const asked = link?.askedAt
    if (!asked) return
    this.probe(link)
    setTimeout(() => link === this.link && link.askedAt === asked && this.open(), limits.beat)
  }

  /** Throws if the socket isn't open. On a closed socket, the browser's own `send` would silently drop the frame. */
  send(frame: object): void {
    if (this.link?.socket.readyState !== WebSocket.OPEN) throw new Error('连接尚未创建,无法发送数据')
    this.link.socket.send(JSON.stringify(frame))
  }

  /** Requests messages of a chat. Only one request is sent at a time, because a response doesn't say to which request it belongs. */
  getHistory(wish: HistoryWish): Promise<Frame<History>> {
    const answer = this.turn.then(() => this.ask(wish))
    this.turn = answer.catch(() => {})
    return answer
  }

  private ask(wish: HistoryWish): Promise<Frame<History>> {
    const { link, session } = this
    if (!session || !link?.isOnline) return Promise.reject(new Error('尚未登录'))
    return new Promise((resolve, reject) => {
      this.send(history(session.userId, wish))
      // After a timeout, the connection is replaced. Otherwise a late response would be taken for the response to the next request.
      link.question = { resolve, reject, timer: setTimeout(() => this.open(), limits.history) }
    })
  }

  private open(): void {
    const { session } = this
    if (!session) return
    this.close()
    clearInterval(this.timer)
    this.timer = setInterval(() => this.beat(), limits.beat)
    const link: Link = { socket: new WebSocket(addressOf(session)), isOnline: false, openedAt: performance.now() }
    this.link = link
    this.on.status(connectEnum.connecting)
    link.socket.onmessage = ({ data }: MessageEvent<string>) => this.hear(link, readFrame(data))
    link.socket.onclose = link.socket.onerror = () => this.close()
  }

  private close(): void {
    const { link } = this
    if (!link) return
    this.link = undefined
    this.release(link)
    link.socket.close()
    this.on.status(connectEnum.offline)
  }

  /** Ignores all further events of a connection, and rejects its pending request. */
  private release({ socket, question }: Link): void {
    socket.onmessage = socket.onclose = socket.onerror = null
    clearTimeout(question?.timer)
    question?.reject(new Error('连接已断开'))
  }

  private stop(): void {
    clearInterval(this.timer)
    this.close()
  }

  private hear(link: Link, frame?: Frame): void {
    link.askedAt = undefined
    if (!frame) return
    if (frame.command === resCmdTypes.heart) this.answersBeats = true
    else if (frame.command === resCmdTypes.records) {
      const { question } = link
      link.question = undefined
      clearTimeout(question?.timer)
      question?.resolve(frame as Frame<History>)
    } else if (frame.command !== resCmdTypes.login) this.on.frame(frame)
    else if (frame.code === loginCodes.done) {
      link.isOnline = true
      this.on.status(connectEnum.online)
      this.on.login(frame)
    } else if (frame.code === loginCodes.refused) this.stop()
  }

  private beat(): void {
    const { link } = this
    const now = performance.now()
    if (!link) return this.open()
    if (!link.isOnline) return now - link.openedAt > limits.login ? this.open() : undefined
    const silence = now - (link.askedAt ?? now)
    if (this.answersBeats && silence > limits.beat * 2.5) return this.open()
    try {
      this.send(heartbeat())
      link.askedAt ??= now
    } catch {
      return this.open()
    }
    if (silence > limits.beat * 4) this.probe(link)
  }

  /** Tests the connection to a server that doesn't answer heartbeats, by requesting a message. */
  private probe({ question }: Link): void {
    if (!this.answersBeats && !question) void this.getHistory({ count: 1, fromUserId: this.session?.userId }).catch(() => {})
  }
}

/** Returns the address of the chat server. Don't log it, because it contains the session's token. */
function addressOf({ token }: Session): string {
  const { protocol, IP, port } = IMConfig
  return `${protocol}${IP}:${port}?token=${token}&username=${imAccess.userName}&password=${imAccess.password}`
}

function readFrame(text: string): Frame | undefined {
  try {
    const frame = JSON.parse(text) as Frame | null
    return frame ? { ...frame, command: Number(frame.command), code: Number(frame.code) } : undefined
  } catch {
    return undefined
  }
}
