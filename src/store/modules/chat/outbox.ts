import IM, { connectEnum } from '@/IM'
import { groupDB } from '@/IM/dataCenter'
import type { MessageList } from '@/IM/messageList'
import type { ImMessage } from '@/IM/types'
import { forgetFile, reopenFile, storeFile } from '@/platform/localFiles'
import { toast } from '@/platform/notices'
import { isGone } from '@/utils/ajax'
import { delay } from '@/utils/delay'
import { reasonOf } from '@/utils/reasonOf'
import { keep, readKept } from './kept'
import { getPool } from './pools'
import { uploadFiles } from './uploads'

/** Milliseconds between two attempts, and of being online until it gives up; so many unsent messages are kept. */
export const limits = { pause: 1000, patience: 60_000, most: 100 }

/**
 * Sees to it that what a person writes arrives, once and in order: one post at a time in each chat, uploads beside them.
 * What isn't answered goes out again under the same id, by which the server knows it. All of it is kept on the phone and
 * goes on at the person's next session; a refusal ends it.
 */
export class Outbox {
  private unsent: { id: string; message: ImMessage }[] = []
  private readonly lastPosts = new Map<string, Promise<void>>()
  private hasEnded = false
  /** Something has changed since the last save. */
  private isDue = false

  constructor(
    private readonly userId: string,
    private readonly onSettled: (id: string, message: ImMessage) => void,
  ) {}

  /** Goes on with what an earlier run of the app has left. */
  resume(): void {
    for (const { id, message } of readKept('chat_unsent', this.userId) ?? []) {
      const { status, errMsg } = message
      const own = message.isPlaced ? getPool(id).take(message) : getPool(id).write(message)
      Object.assign(own, { status, errMsg })
      this.unsent.push({ id, message: own })
      void this.reopen(own).then(() => (status === 'loading' ? this.work(id, own) : undefined))
    }
  }

  /** Hands over a message that stands in its chat already. */
  deliver(id: string, message: ImMessage): void {
    message.status = 'loading'
    this.unsent.push({ id, message })
    if (message.localUrl) void storeFile(message.localUrl).catch((error: unknown) => console.error('A file may not outlive the app', error))
    this.save()
    void this.work(id, message)
  }

  /** Forgets what has failed in a chat. */
  clear(id: string): void {
    const isFailed = (each: { id: string; message: ImMessage }) => each.id === id && each.message.status === 'error'
    for (const { message } of this.unsent.filter(isFailed)) if (message.localUrl) void forgetFile(message.localUrl)
    this.unsent = this.unsent.filter((each) => !isFailed(each))
    this.save()
  }

  end(): void {
    this.hasEnded = true
  }

  private async work(id: string, message: ImMessage): Promise<void> {
    const pool = getPool(id)
    try {
      await uploadFiles(message, (upload) => this.persist(upload))
      if (message.localUrl) this.save()
      const post = (this.lastPosts.get(id) ?? Promise.resolve()).then(() => this.post(message))
      this.lastPosts.set(id, post.catch(() => {}))
      await post
      this.settle(pool, id, message)
    } catch (error) {
      if (this.hasEnded) return
      // It may have come back by the socket meanwhile: then the server has it, whatever the answer said.
      if (message.isPlaced) return this.settle(pool, id, message)
      const reason = reasonOf(error) || '网络连接断开，请检查网络设置'
      pool.fail(message, reason)
      this.save()
      toast(reason)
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
    this.unsent = this.unsent.filter((each) => each.message !== message)
    this.isDue = true
    if (message.localUrl) void forgetFile(message.localUrl)
    this.onSettled(id, message)
  }

  /** Tries until it works or is refused. Without a network it waits as long as it must: only time online uses up its patience. */
  private async persist<Result>(work: () => Promise<Result>): Promise<Result> {
    for (let patience = limits.patience; ; ) {
      if (this.hasEnded) throw new Error('The session has ended')
      const start = performance.now()
      try {
        return await work()
      } catch (error) {
        if (isGone(error) || patience <= 0) throw error
        await delay(limits.pause)
        if (IM.connectStatus === connectEnum.online) patience -= performance.now() - start
      }
    }
  }

  private async reopen(message: ImMessage): Promise<void> {
    const { localUrl } = message
    if (!localUrl) return
    message.localUrl = await reopenFile(localUrl).catch(() => undefined)
    if (message.localUrl) await storeFile(message.localUrl)
    void forgetFile(localUrl)
    this.save()
  }

  saveDue(): void {
    if (this.isDue) this.save()
  }

  private save(): void {
    if (this.hasEnded) return
    this.isDue = false
    this.unsent = this.unsent.slice(-limits.most)
    keep('chat_unsent', this.userId, this.unsent)
  }
}
