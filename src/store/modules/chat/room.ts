import { shallowReactive } from 'vue'
import { ConversationType } from '@/api/conversationType'
import type { ImMessage } from '@/api/imMessage'
import { untilNow } from '@/api/session'
import IM from '@/IM'
import type { MessageList } from '@/IM/messageList'
import { messageIn, type HistoryWish } from '@/socket/commands'
import { getPool } from './pools'

/**
 * Numbers of messages:
 * - `page`: one page of the history.
 * - `missed`: the maximum that is loaded after a lost connection.
 * - `again`: messages that are already shown, but are loaded again together with the missed messages.
 */
const counts = { page: 20, missed: 100, again: 20 }

/** The messages of a response, newest first. `isFull` is true if there may be more messages. */
interface Page {
  rows: ImMessage[]
  isFull: boolean
}

/** Loads the messages of a chat: the latest messages, older messages, and messages that were missed during a lost connection. */
export class Room {
  /** `nomore` is true once a response has shown that there are no older messages. */
  readonly state = shallowReactive({ loading: false, nomore: false })
  readonly pool: MessageList
  /**
   * The time up to which the loaded messages have no gap. After a lost connection, this time doesn't change until the missed messages are
   * loaded.
   */
  private completeUntil = 0
  private hasGap = true
  /** The time of the oldest loaded message. `loadOlder` loads the messages before this time. */
  private oldestTime = 0
  private filling?: Promise<void>
  private paging?: Promise<boolean>

  constructor(
    readonly id: string,
    readonly type: ConversationType,
    private readonly clearTime: () => number,
  ) {
    this.pool = getPool(id)
  }

  /** Loads the latest or the missed messages, unless the list already has them. */
  fill(): Promise<void> {
    if (!this.hasGap) return Promise.resolve()
    return (this.filling ??= this.catchUp()
      // A failure is ignored, because the next call of `fill` tries again.
      .catch(() => {})
      .finally(() => (this.filling = undefined)))
  }

  /** Called when the connection is lost. The next call of `fill` then loads the missed messages. */
  lose(): void {
    this.hasGap = true
  }

  /** Called for each message that the server pushes. Moves `completeUntil` forward, unless earlier messages are missing. */
  receive({ createTime }: ImMessage): void {
    if (!this.hasGap) this.completeUntil = Math.max(this.completeUntil, createTime)
  }

  /** Loads older messages and returns whether there may be more. Parallel calls share one request. */
  more(): Promise<boolean> {
    return (this.paging ??= this.loadOlder().finally(() => (this.paging = undefined)))
  }

  /** Starts over for another user, or after the history was cleared. */
  begin(): void {
    Object.assign(this, { completeUntil: 0, oldestTime: 0, hasGap: true })
    this.state.nomore = false
  }

  private async catchUp(): Promise<void> {
    // Some of the shown messages are loaded again, because their read counts may have changed.
    const [shown] = this.pool.rows.value.filter(({ isPlaced }) => isPlaced).slice(-counts.again)
    const missed = this.completeUntil ? await this.ask(counts.missed, Math.min(this.completeUntil, shown?.createTime ?? this.completeUntil)) : undefined
    // True if the response contains all missed messages: the response isn't full, or it reaches back to `completeUntil`.
    const reachesBack = missed && (!missed.isFull || (missed.rows.at(-1)?.createTime ?? 0) <= this.completeUntil)
    if (reachesBack) this.pool.takeAll(missed.rows)
    else {
      const page = await this.ask(counts.page)
      this.pool.restart(page.rows)
      this.note(page)
    }
    this.hasGap = false
    this.completeUntil = this.pool.newest?.createTime ?? 0
  }

  private async loadOlder(): Promise<boolean> {
    await this.fill()
    const end = this.oldestTime
    if (this.state.nomore) return false
    if (!end) throw new Error('网络连接断开，请检查网络设置')
    this.state.loading = true
    try {
      const page = await this.ask(counts.page, 0, end - 1)
      // If the list was replaced while these messages were loading, they don't fit the new list and are ignored.
      if (end === this.oldestTime) {
        this.pool.takeAll(page.rows)
        this.note(page)
      }
      return !this.state.nomore
    } finally {
      this.state.loading = false
    }
  }

  private note({ rows, isFull }: Page): void {
    this.oldestTime = rows.at(-1)?.createTime ?? this.oldestTime
    this.state.nomore = !isFull || !rows.length
  }

  private async ask(count: number, begin = 0, endTime = untilNow()): Promise<Page> {
    const isGroup = this.type === ConversationType.Group
    const wish: HistoryWish = { [isGroup ? 'groupId' : 'fromUserId']: this.id, count, beginTime: Math.max(begin, this.clearTime()), endTime }
    const { data } = await IM.getHistory(wish)
    const rows = (isGroup ? data?.groups : data?.friends)?.[this.id] ?? []
    return { rows: rows.flatMap((row) => messageIn(row) ?? []), isFull: rows.length >= count }
  }
}
