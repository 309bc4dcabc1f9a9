import { shallowReactive } from 'vue'
import { ConversationType } from '@/api/conversationType'
import type { ImMessage } from '@/api/imMessage'
import { untilNow } from '@/api/session'
import IM from '@/IM'
import type { MessageList } from '@/IM/messageList'
import { messageIn, type HistoryWish } from '@/socket/commands'
import { getPool } from './pools'

/** Messages of an older page, of what was missed at most, and of the shown ones that come along with it. */
const counts = { page: 20, missed: 100, again: 20 }

/** Messages of an answer, the newest first, and whether there may be more. */
interface Page {
  rows: ImMessage[]
  isFull: boolean
}

/** Brings all of one chat into its list while somebody looks at it: what was missed, and older pages. */
export class Room {
  /** `nomore`: the oldest message is there. */
  readonly state = shallowReactive({ loading: false, nomore: false })
  readonly pool: MessageList
  /** Up to this time of the server's nothing is missing. It stands still from a lost connection until the gap is filled. */
  private complete = 0
  private hasGap = true
  /** Where the next older page ends. */
  private oldest = 0
  private filling?: Promise<void>
  private paging?: Promise<boolean>

  constructor(
    readonly id: string,
    readonly type: ConversationType,
    private readonly clearTime: () => number,
  ) {
    this.pool = getPool(id)
  }

  /** Brings what is missing. To be called in the very moment of a login. */
  fill(): Promise<void> {
    if (!this.hasGap) return Promise.resolve()
    return (this.filling ??= this.catchUp()
      // The next login tries again.
      .catch(() => {})
      .finally(() => (this.filling = undefined)))
  }

  /** The connection is lost. */
  lose(): void {
    this.hasGap = true
  }

  /** A message was pushed. */
  receive({ createTime }: ImMessage): void {
    if (!this.hasGap) this.complete = Math.max(this.complete, createTime)
  }

  /** Loads older messages and gives whether there may be more. While a page is on its way, all wait for that one. */
  more(): Promise<boolean> {
    return (this.paging ??= this.loadOlder().finally(() => (this.paging = undefined)))
  }

  /** Somebody else has logged in, or the records were cleared. */
  begin(): void {
    Object.assign(this, { complete: 0, oldest: 0, hasGap: true })
    this.state.nomore = false
  }

  private async catchUp(): Promise<void> {
    // Some shown ones come along: their read counts may have changed.
    const shown = this.pool.rows.value.filter(({ isPlaced }) => isPlaced).at(-counts.again)
    const missed = this.complete ? await this.ask(counts.missed, Math.min(this.complete, shown?.createTime ?? this.complete)) : undefined
    // A full answer is too short only when it doesn't reach back to what was complete.
    const reachesBack = missed && (!missed.isFull || (missed.rows.at(-1)?.createTime ?? 0) <= this.complete)
    if (reachesBack) this.pool.takeAll(missed.rows)
    else {
      const page = await this.ask(counts.page)
      this.pool.restart(page.rows)
      this.note(page)
    }
    this.hasGap = false
    this.complete = this.pool.newest?.createTime ?? 0
  }

  private async loadOlder(): Promise<boolean> {
    await this.fill()
    const end = this.oldest
    if (this.state.nomore) return false
    if (!end) throw new Error('网络连接断开，请检查网络设置')
    this.state.loading = true
    try {
      const page = await this.ask(counts.page, 0, end - 1)
      // The list may have begun again meanwhile.
      if (end === this.oldest) {
        this.pool.takeAll(page.rows)
        this.note(page)
      }
      return !this.state.nomore
    } finally {
      this.state.loading = false
    }
  }

  private note({ rows, isFull }: Page): void {
    this.oldest = rows.at(-1)?.createTime ?? this.oldest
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
