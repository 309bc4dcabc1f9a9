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

/** Milliseconds between two attempts, and of being online until it gives up; so many unsent messages are kept. */
export const limits = { pause: 1000, patience: 60_000, most: 100 }

/** A message and the chat that it stands in. */
interface Unsent {
  id: string
  message: ImMessage
}

/**
 * Sees to it that what a person writes arrives, once and in order: one post at a time in each chat, uploads beside them.
 * What isn't answered goes out again under the same id, by which the server knows it. All of it is kept on the phone, where
 * the app's windows share one list, and goes on at the person's next session; a refusal ends it.
 */
export class Outbox {
  private readonly lastPosts = new Map<string, Promise<void>>()
  private hasEnded = false
  /** What has arrived since the last save. */
  private readonly settled = new Set<string>()

  constructor(
    private readonly userId: string,
    private readonly onSettled: (id: string, message: ImMessage) => void,
  ) {}

  /** Goes on with what an earlier run of the app has left. */
  resume(): void {
    for (const unsent of this.kept()) {
      if (isPrepared(unsent)) void this.finish(unsent.message.id)
      else this.takeUp(unsent)
    }
  }

  /** Hands over a message that stands in its chat already. */
  deliver(id: string, message: ImMessage): void {
    message.status = 'loading'
    if (message.localUrl) void storeFile(message.localUrl).catch((error: unknown) => console.error('A file may not outlive the app', error))
    this.put({ id, message })
    void this.work(id, message)
  }

  /** Keeps what a message says by now, in case the app ends before it is delivered. */
  prepare(id: string, message: ImMessage): void {
    holdForLife(message.id)
    this.put({ id, message })
  }

  /** It won't be sent, neither now nor at the next start. */
  giveUp(id: string, message: ImMessage, reason: string): void {
    getPool(id).fail(message, reason)
    this.update(message)
  }

  /** Forgets what has failed in a chat, all of it or one message. */
  clear(id: string, messageId?: string): void {
    const isFailed = (each: Unsent) => each.id === id && each.message.status === 'error' && (!messageId || each.message.id === messageId)
    for (const { message } of this.kept().filter(isFailed)) if (message.localUrl) void forgetFile(message.localUrl)
    this.change((unsent) => unsent.filter((each) => !isFailed(each)))
  }

  end(): void {
    this.hasEnded = true
  }

  /** The window in which it was prepared may still lead the call that it tells of. */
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
      // It may have come back by the socket meanwhile: then the server has it, whatever the answer said.
      if (message.isPlaced) return this.settle(pool, id, message)
      const reason = reasonOf(error) || (isRefusal(error) ? '发送失败' : '网络连接断开，请检查网络设置')
      this.giveUp(id, message, reason)
      // That somebody has come or gone, or was called, stands, whether the others hear of it or not.
      if (message.msgType !== msgTypes.INFORM && message.msgType !== msgTypes.CALL) toast(reason)
      // The user has been muted, or is no member any more: the room says so from now on.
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
    // The store has this written down in a moment. Until then a restart sends it again, which the server knows.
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

  saveDue(): void {
    if (this.settled.size) this.change((unsent) => unsent.filter(({ message }) => !this.settled.has(message.id)))
    this.settled.clear()
  }

  private put(unsent: Unsent): void {
    this.change((others) => [...others.filter(({ message }) => message.id !== unsent.message.id), unsent])
  }

  /** Not where it has gone from the list: another window has sent it, or forgotten it. */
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
 * Tries until it works or is refused, or the session has ended in which it began: nothing goes out in the next person's name.
 * Without a network it waits as long as it must: only time online uses up its patience. `canGoOn`, asked before it tries again, ends
 * it sooner.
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

/** Whatever was handed over is on its way, or has failed. */
const isPrepared = ({ message }: Unsent) => message.status === 'success'
