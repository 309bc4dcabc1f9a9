import { shallowReactive, shallowRef, toRaw, type ShallowRef } from 'vue'
import { msgTypes, type ImMessage } from '@/api/imMessage'

/** Message types that the app doesn't show. */
const hiddenTypes: number[] = [msgTypes.RED, msgTypes.FILE]

/** True if the message's time comes from the server. */
const isTimed = ({ isPlaced, isGuessed }: ImMessage) => isPlaced && !isGuessed

/** True if the message waits to be sent or has failed. The server may not have it, so the list must keep it. */
const isUnsent = ({ isPlaced, status }: ImMessage) => !isPlaced || status === 'error'

/** The messages of one chat, in the order in which they are shown. An update changes the existing message object. */
export class MessageList {
  readonly rows: ShallowRef<ImMessage[]> = shallowRef([])
  private readonly byId = new Map<string, ImMessage>()
  /** The ids of recalled and deleted messages. The response to an earlier request can still contain them, but must not add them again. */
  private readonly gone = new Set<string>()
  /** The first row that was added or updated since the last call of `sort`. */
  private firstChanged = Infinity

  get(id: string): ImMessage | undefined {
    return this.byId.get(id)
  }

  /** The last message of the list whose time comes from the server. */
  get newest(): ImMessage | undefined {
    return this.rows.value.findLast(isTimed)
  }

  /** Adds or updates a message that the server has sent. */
  take(row: ImMessage): ImMessage {
    this.takeAll([row])
    return this.byId.get(row.id) ?? row
  }

  /** Adds or updates messages from the server. `rows` must be sorted from newest to oldest. */
  takeAll(rows: ImMessage[]): void {
    let next: ImMessage | undefined
    for (const row of rows) {
      this.accept(row, next)
      next = this.byId.get(row.id) ?? next
    }
    this.sort()
  }

  /**
   * Adds or updates a message. A new message is inserted before `next`, which was sent later, because sorting can't order messages with
   * equal times.
   */
  private accept(row: ImMessage, next?: ImMessage): void {
    const known = this.byId.get(row.id)
    if (!known && (this.gone.has(row.id) || hiddenTypes.includes(row.msgType))) return
    if (known && isTimed(known) && known.createTime === row.createTime) {
      // The app lowers `unreadCount` itself when it reports that the user has read a message. If the server's number is still higher, the report
      // was lost. So the server's numbers are also used if `readCount` is equal, and the app reports again.
      if (row.readBody && row.readBody.readCount >= (known.readBody?.readCount ?? 0)) known.readBody = row.readBody
      return
    }
    const message = Object.assign(known ?? shallowReactive(row), row, { extras: row.extras ?? {}, isPlaced: true, isGuessed: false, errMsg: '' })
    if (message.status) message.status = 'success'
    if (known) this.noteChange(known)
    else this.add(message, next)
    if (message.msgType === msgTypes.RECALL) this.drop(message.extras.recallId)
  }

  /** Adds a message that the user has written, now or in an earlier run of the app. */
  write(message: ImMessage): ImMessage {
    const own = shallowReactive(message)
    this.add(own)
    this.sort()
    return own
  }

  /** Places a message that was sent or has failed. It has no time from the server, so it gets the time of `newest`, if there is one. */
  settle(message: ImMessage): void {
    if (message.isPlaced || !this.byId.has(message.id)) return
    Object.assign(message, { createTime: this.newest?.createTime ?? message.createTime, isPlaced: true, isGuessed: true })
    this.noteChange(message)
    this.sort()
  }

  fail(message: ImMessage, errMsg: string): void {
    Object.assign(message, { status: 'error', errMsg })
    this.settle(message)
  }

  drop(id: string): void {
    this.gone.add(id)
    if (this.byId.has(id)) this.keep((message) => message.id !== id)
  }

  /** Replaces the list with the newest page of the history. Keeps unsent messages, and messages that were pushed while the page was loading. */
  restart(page: ImMessage[]): void {
    const newest = page[0]?.createTime ?? 0
    const ids = new Set(page.map(({ id }) => id))
    // Also removes sent messages whose time is only an estimate (`isGuessed`). They could be older than the page, and the messages in between
    // would then be missing. No message is lost: the server sends each of them again, as a push or in a page.
    this.keep((message) => isUnsent(message) || ids.has(message.id) || (!message.isGuessed && message.createTime > newest))
    this.takeAll(page)
  }

  /** Drops all messages except the newest `count` and the unsent ones. */
  trim(count: number): void {
    const first = this.rows.value.length - count
    if (first > 0) this.keep((message, place) => isUnsent(message) || place >= first)
  }

  /** Removes all messages except those that still wait to be sent. */
  clear(): void {
    this.keep(({ isPlaced }) => !isPlaced)
  }

  /** Removes the messages up to a time. Keeps unsent messages, because they exist only on this phone. */
  clearUntil(time: number): void {
    this.keep((message) => isUnsent(message) || message.createTime > time)
  }

  reset(): void {
    this.keep(() => false)
    this.gone.clear()
  }

  private keep(isKept: (message: ImMessage, place: number) => boolean): void {
    this.rows.value = this.rows.value.filter(isKept)
    // The rows have moved, so the next call of `sort` sorts all of them.
    this.firstChanged = 0
    const ids = new Set(this.rows.value.map(({ id }) => id))
    for (const id of this.byId.keys()) if (!ids.has(id)) this.byId.delete(id)
  }

  private add(message: ImMessage, next?: ImMessage): void {
    const list = this.rows.value
    this.byId.set(message.id, message)
    list.splice(next ? list.lastIndexOf(next) : list.length, 0, message)
    this.noteChange(message)
  }

  private noteChange(message: ImMessage): void {
    this.firstChanged = Math.min(this.firstChanged, this.rows.value.lastIndexOf(message))
  }

  /** Sorts by the server's time. But the user's new messages stay in the order in which they were written, even after a slow upload. */
  private sort(): void {
    // Only the last rows are sorted, because a chat can have thousands of messages. The rows above `start` are unchanged and not newer.
    const rows = this.rows.value
    let start = rows.length
    for (let earliest = Number.MAX_VALUE; start > 0; start--) {
      const above = toRaw(rows[start - 1] as ImMessage)
      if (start <= this.firstChanged && isTimed(above) && above.createTime <= earliest) break
      earliest = Math.min(earliest, timeOf(above))
    }
    this.firstChanged = Infinity
    const entries = rows.slice(start).map((message) => ({ message, time: timeOf(message) }))
    const own = entries.filter(({ message }) => message.status)
    // Lowers times: no message may come after a message that was written later.
    let next = Number.MAX_VALUE
    for (const entry of own.toReversed()) {
      entry.time = Math.min(entry.time, next)
      if (entry.message.isPlaced && entry.message.status === 'success') next = entry.time
    }
    // Raises times: no message may come before a message that was written earlier.
    let previous = 0
    for (const entry of own) previous = entry.time = Math.max(entry.time, previous)
    const sorted = entries.sort((one, other) => one.time - other.time).map(({ message }) => message)
    this.rows.value = [...rows.slice(0, start), ...sorted]
  }
}

/** Returns the time for sorting. A guessed time can be equal to the time of the message above, so half a millisecond is added. */
function timeOf({ isPlaced, isGuessed, createTime }: ImMessage): number {
  if (!isPlaced) return Number.MAX_VALUE
  return isGuessed ? createTime + 0.5 : createTime
}
