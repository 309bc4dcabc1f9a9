import type { BizType } from '@/api/conversationType'
import { msgFilter, sendMsg, type Dictate, type DictateType, type ImMessage, type MsgType, type ReadReceipt, type SendBody } from '@/api/imMessage'
import { appEvents } from '@/appEvents'
import { IMConfig } from '@/config'
import { createEmitter } from '@/platform/emitter'
import * as http from '@/platform/http'
import { connectEnum, IMSocket, type ConnectStatus, type Session } from '@/socket'
import { chatMsg, dictateIn, messageIn, penetrate, read, receiptIn, resCmdTypes, type DictateDraft, type Frame, type History, type HistoryWish, type MessageDraft } from '@/socket/commands'

/** The events of the client: data that the server pushes, and changes of the connection. */
interface Pushes {
  status: ConnectStatus
  message: ImMessage
  penetrate: Dictate
  read: ReadReceipt
}

/** The texts that the user sees if a message can't be sent or recalled, by the server's error code. */
const sendErrors: Partial<Record<string, string>> = {
  10020: '不合法校验',
  10021: '关闭成功',
  10022: '对方已屏蔽你的消息',
  10023: '对方未关注或回复你之前，最多只能发送3条文字消息',
  10024: '聊天群已解散',
  10025: '不存在的聊天群',
  10026: '您已不在该聊天群中',
  10027: '管理员已开启群禁言',
  10028: '您已被禁言',
  10029: '消息发送过于频繁',
}

/** The response codes that mean that a message was recalled. */
const recalled = [10000, 10001, 10019]

/** The messaging client: sends messages by HTTP, receives messages through the socket, and emits the received messages as `events`. */
export class IMClient {
  readonly events = createEmitter<Pushes>()
  connectStatus: ConnectStatus = connectEnum.offline
  private session?: Session
  private endLogin?: (answer?: Frame) => void
  /**
   * The ids of the messages that were reported as read on the current connection. A new connection clears the list, because reports may
   * have been lost with the old one. Reporting a message twice does no harm: the server ignores the second report.
   */
  private readonly reported = new Set<string>()
  private readonly socket = new IMSocket({
    status: (status) => {
      this.connectStatus = status
      if (status === connectEnum.offline) this.endLogin?.()
      this.events.emit('status', status)
    },
    login: (answer) => {
      this.reported.clear()
      this.endLogin?.(answer)
      appEvents.emit('im_login_success')
    },
    frame: (frame) => this.hear(frame),
  })

  /** Returns the server's response, or undefined if the first attempt fails. The client then keeps trying, unless the server refused the login. */
  login(session: Session): Promise<Frame | undefined> {
    this.session = session
    this.socket.login(session)
    return new Promise((resolve) => (this.endLogin = resolve))
  }

  logout(): void {
    this.session = undefined
    this.socket.logout()
  }

  /** Checks the connection now, and opens a new one if it is lost. */
  oneHeart(): void {
    this.socket.oneHeart()
  }

  createMessage<Type extends MsgType>(draft: MessageDraft<Type>): ImMessage<Type> {
    return chatMsg(this.sessionFor('无法创建消息').userId, draft)
  }

  /** Tries only once to send a message. To repeat failed attempts, use `deliver` of the chat store. */
  async send(message: ImMessage): Promise<void> {
    this.sessionFor('不能发送消息')
    await this.httpSend(msgFilter(message))
  }

  /** Sends a signal, such as the offer of a call. Signals aren't shown in chats. */
  async dictate<Type extends DictateType>(draft: DictateDraft<Type>): Promise<void> {
    await this.httpSend(penetrate(this.sessionFor('无法发送指令').userId, draft))
  }

  /** Reports to the author that the user has read the message. Returns false if this was already reported on the current connection. */
  read(message: ImMessage): boolean {
    const { userId } = this.sessionFor('无法已读消息')
    if (this.reported.has(message.id)) return false
    this.socket.send(read(userId, message))
    this.reported.add(message.id)
    return true
  }

  getHistory(wish: HistoryWish): Promise<Frame<History>> {
    return this.socket.getHistory(wish)
  }

  /** Recalls a message. The message stays in the chat until the server pushes a RECALL message. */
  async recall({ msgId, to, chatType }: { msgId: string; to: string; chatType: BizType }): Promise<void> {
    const { token } = this.sessionFor('无法撤回消息')
    const body = JSON.stringify({ recallId: msgId, toBizId: to, toBizType: chatType })
    const header = { token, 'content-type': 'application/json' }
    const { data } = await http.request({ url: `${IMConfig.httpBase}/api/custom/message/recall`, header, body })
    const { code, msg } = data as Frame
    if (!recalled.includes(Number(code))) throw new Error(sendErrors[code] ?? msg)
  }

  private async httpSend(body: SendBody): Promise<void> {
    try {
      await sendMsg(body)
    } catch (error) {
      if (error instanceof Error && 'retCode' in error) error.message = sendErrors[String(error.retCode)] ?? error.message
      throw error
    }
  }

  private sessionFor(purpose: string): Session {
    if (!this.session) throw new Error(`尚未登录,${purpose}`)
    return this.session
  }

  private hear({ command, data }: Frame): void {
    const message = command === resCmdTypes.chat && messageIn(data)
    const dictate = command === resCmdTypes.penetrate && dictateIn(data)
    const receipt = command === resCmdTypes.read && receiptIn(data)
    if (message) this.events.emit('message', message)
    if (dictate) this.events.emit('penetrate', dictate)
    if (receipt) this.events.emit('read', receipt)
  }
}
