import { imAccess, IMConfig } from '@/config'
import { heartbeat, history, loginCodes, logout, resCmdTypes, type Frame, type History, type HistoryWish } from './commands'

/** So many milliseconds each may take. */
export const limits = { beat: 5000, login: 10_000, history: 30_000, goodbye: 3000 }

export const connectEnum = { offline: 0, online: 1, connecting: 2 } as const
export type ConnectStatus = (typeof connectEnum)[keyof typeof connectEnum]

export interface Session {
  token: string
  userId: string
}

interface Events {
  status: (status: ConnectStatus) => void
  /** Logged in: whatever was missed can be asked for in this very moment, before anything new comes. */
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
  /** When the oldest beat without an answer went out: in a hidden tab the timer may sleep for a minute, which is no silence. */
  askedAt?: number
  question?: Question
}

/**
 * The phone's one connection to the chat server. From `login` to `logout` it is connecting or online, and the beat, its one
 * timer, moves it on: whatever breaks, the next beat opens a new socket. A socket that is refused, replaced or logged out is
 * closed, and nobody listens to it any more. After a refusal only `oneHeart` tries again.
 */
export class IMSocket {
  private session?: Session
  private link?: Link
  private timer?: ReturnType<typeof setInterval>
  /** Only a server that has answered a beat can be called dead for not answering one. */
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

  /** Says goodbye, and closes once that is answered or has taken too long. */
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

  /** One beat now: the user is back, or the network. An iPhone lets connections die while the app sleeps, and says nothing. */
  oneHeart(): void {
    const { link } = this
    if (!this.session) return
    // What was asked before the phone slept says nothing.
    if (link) link.askedAt = undefined
    this.beat()
    const asked = link?.askedAt
    if (!asked) return
    this.probe(link)
    setTimeout(() => link === this.link && link.askedAt === asked && this.open(), limits.beat)
  }

  /** A browser's socket takes frames after it was closed, and says nothing. */
  send(frame: object): void {
    if (this.link?.socket.readyState !== WebSocket.OPEN) throw new Error('连接尚未创建,无法发送数据')
    this.link.socket.send(JSON.stringify(frame))
  }

  /** An answer doesn't say to what it is one, so requests wait for their turn. */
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
      // A late answer would be taken for that to the next question, so it loses its connection.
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

  /** Nothing more is heard from it, and what waits for its answer has failed. */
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

  /** A server needn't answer beats. Any question will do to find out whether it is there. */
  private probe({ question }: Link): void {
    if (!this.answersBeats && !question) void this.getHistory({ count: 1, fromUserId: this.session?.userId }).catch(() => {})
  }
}

/** The address carries the token, so it is encrypted wherever the page itself is. */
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
