import type { ImMessage } from '@/api/imMessage'
import IM, { connectEnum, msgTypes } from '@/IM'
import { groupDB } from '@/IM/dataCenter'
import type { MessageList } from '@/IM/messageList'
import { forgetFile, reopenFile, storeFile } from '@/platform/localFiles'
import { toast } from '@/platform/notices'
import { holdForLife, untilFree } from '@/platform/windowLocks'
import { isGone } from '@/utils/ajax'
import { delay } from '@/utils/delay'
import { withoutSession } from '@/utils/openLogin'
import { isRefusal, reasonOf } from '@/utils/reasonOf'
import { keep, readKept } from './kept'
import { getPool } from './pools'
import { uploadFiles } from './uploads'

/**
 * - `pause`: the time between two attempts to send a message, in milliseconds.
 * - `patience`: the time after which the app gives up, in milliseconds. Time without a connection isn't counted.
 * - `most`: the maximum number of unsent messages that are stored.
 */
export const limits = { pause: 1000, patience: 60_000, most: 100 }

/** A message and the id of its chat. */
interface Unsent {
  id: string
  message: ImMessage
}

/**
 * Sends the user's messages, one at a time in each chat. A repeated message has the same id, so that the server stores the message only
 * once. Unsent messages are stored on the phone. The user's next session sends them, except for failed messages.
 */
export class Outbox {
  private readonly lastPosts = new Map<string, Promise<void>>()
  private hasEnded = false
  /** The ids of the messages that were sent since the chats were last saved on the phone. */
  private readonly settled = new Set<string>()

  constructor(
    private readonly userId: string,
    private readonly onSettled: (id: string, message: ImMessage) => void,
  ) {}

  /** Sends the messages that an earlier session has left unsent. Failed messages are shown again, but not sent. */
  resume(): void {
    for (const unsent of this.kept()) {
      if (isPrepared(unsent)) void this.finish(unsent.message.id)
      else this.takeUp(unsent)
    }
  }

  /** Sends a message that is already shown in its chat. */
  deliver(id: string, message: ImMessage): void {
    message.status = 'loading'
    if (message.localUrl) void storeFile(message.localUrl).catch((error: unknown) => console.error('This file can\'t be sent after a restart', error))
    this.put({ id, message })
    void this.work(id, message)
  }

  /** Stores the current version of a message, in case the app is closed before `deliver`. */
  prepare(id: string, message: ImMessage): void {
    holdForLife(message.id)
    this.put({ id, message })
  }

  /** Marks a message as failed, on the screen and in the storage. Failed messages aren't sent after a restart. */
  giveUp(id: string, message: ImMessage, reason: string): void {
    getPool(id).fail(message, reason)
    this.update(message)
  }

  /** Removes the failed messages of a chat from the storage. With a `messageId`, removes only this message. */
  clear(id: string, messageId?: string): void {
    const isFailed = (each: Unsent) => each.id === id && each.message.status === 'error' && (!messageId || each.message.id === messageId)
    for (const { message } of this.kept().filter(isFailed)) if (message.localUrl) void forgetFile(message.localUrl)
    this.change((unsent) => unsent.filter((each) => !isFailed(each)))
  }

  end(): void {
    this.hasEnded = true
  }

  /**
   * Sends the stored chat message about a call if the app was closed or reloaded during the call. If the call is still running in another
   * window, this function first waits until that window is closed. It sends nothing if the other window has sent the message itself.
   */
  private async finish(messageId: string): Promise<void> {
    await untilFree(messageId)
    const unsent = this.kept().find(({ message }) => message.id === messageId)
    if (unsent && !this.hasEnded) this.takeUp({ ...unsent, message: { ...unsent.message, status: 'loading' } })
  }

  private takeUp({ id, message }: Unsent): void {
    const { status, errMsg } = message
    const pool = getPool(id)
    const own = pool.get(message.id) ?? pool.write(message)
    Object.assign(own, { status, errMsg })
    void this.reopen(own).then(() => (status === 'loading' ? this.work(id, own) : undefined))
  }

  private async work(id: string, message: ImMessage): Promise<void> {
    const pool = getPool(id)
    try {
      await uploadFiles(message, (upload) => this.persist(upload))
      if (message.localUrl) this.update(message)
      const post = (this.lastPosts.get(id) ?? Promise.resolve()).then(() => this.post(message))
      this.lastPosts.set(id, post.catch(() => {}))
      await post
      this.settle(pool, id, message)
    } catch (error) {
      if (this.hasEnded) return
      // If the server has already sent this message back to its author, the server has accepted the message in spite of the error.
      if (message.isPlaced) return this.settle(pool, id, message)
      const reason = reasonOf(error) || (isRefusal(error) ? '发送失败' : '网络连接断开，请检查网络设置')
      this.giveUp(id, message, reason)
      // The app itself writes `INFORM` and `CALL` messages after an event, so no toast is shown if they fail.
      if (message.msgType !== msgTypes.INFORM && message.msgType !== msgTypes.CALL) toast(reason)
      // The user may have been muted or removed from the group, so the group is loaded again to show this in the chat.
      if (message.groupId && isGone(error)) groupDB.refresh(message.groupId).catch(() => {})
    }
  }

  private async post(message: ImMessage): Promise<void> {
    await this.persist(async () => {
      if (!message.isPlaced) await IM.send(message)
    })
  }

  private settle(pool: MessageList, id: string, message: ImMessage): void {
    if (this.hasEnded) return
    pool.settle(message)
    message.status = 'success'
    // `saveDue` later removes the message from the stored list. If the app restarts before that, the server recognizes the repeated
    // message.
    this.settled.add(message.id)
    if (message.localUrl) void forgetFile(message.localUrl)
    this.onSettled(id, message)
  }

  private persist<Result>(work: () => Promise<Result>): Promise<Result> {
    return persist(work, () => this.hasEnded)
  }

  private async reopen(message: ImMessage): Promise<void> {
    const { localUrl } = message
    if (!localUrl) return
    message.localUrl = await reopenFile(localUrl).catch(() => undefined)
    if (message.localUrl) await storeFile(message.localUrl)
    void forgetFile(localUrl)
    this.update(message)
  }

  /** Removes sent messages from the stored list of unsent messages. Called after the chats were saved. */
  saveDue(): void {
    if (this.settled.size) this.change((unsent) => unsent.filter(({ message }) => !this.settled.has(message.id)))
    this.settled.clear()
  }

  private put(unsent: Unsent): void {
    this.change((others) => [...others.filter(({ message }) => message.id !== unsent.message.id), unsent])
  }

  /** Stores a changed message. Does nothing if the message isn't stored any more, for example because another window has removed it. */
  private update(message: ImMessage): void {
    this.change((unsent) => unsent.map((each) => (each.message.id === message.id ? { ...each, message } : each)))
  }

  private change(edit: (unsent: Unsent[]) => Unsent[]): void {
    if (!this.hasEnded) keep('chat_unsent', this.userId, edit(this.kept()).slice(-limits.most))
  }

  private kept(): Unsent[] {
    return readKept('chat_unsent', this.userId) ?? []
  }
}

/**
 * Repeats `work` until it succeeds. Throws an error in four cases:
 * - The server refuses the request for good.
 * - `work` has failed for the time `limits.patience`. Time without a connection isn't counted.
 * - The session has ended.
 * - `canGoOn` returns false before another attempt.
 */
export async function persist<Result>(work: () => Promise<Result>, hasEnded: () => boolean, canGoOn = () => Promise.resolve(true)): Promise<Result> {
  for (let patience = limits.patience; ; ) {
    if (hasEnded()) throw withoutSession('The session has ended')
    const start = performance.now()
    try {
      return await work()
    } catch (error) {
      if (isGone(error) || patience <= 0) throw error
      await delay(limits.pause)
      if (!(await canGoOn())) throw error
      if (IM.connectStatus === connectEnum.online) patience -= performance.now() - start
    }
  }
}

/** Returns whether a stored message was prepared but never sent. A new message has the status 'success' until `deliver` changes it to 'loading'. */
const isPrepared = ({ message }: Unsent) => message.status === 'success'
