import { shallowReactive, shallowRef, triggerRef, type ShallowRef } from 'vue'
import { msgTypes, type ImMessage } from '@/api/imMessage'

/** Kinds that no view shows. */
const unseen: number[] = [msgTypes.RED, msgTypes.FILE]

/** It waits to be sent, or has failed: no server brings it back. */
const isUnsent = ({ isPlaced, status }: ImMessage) => !isPlaced || status === 'error'

/**
 * The messages of one chat, the oldest first: each once, in the server's order, whichever way it comes. Those that are written
 * here stand last, and stay in the order in which they were written. `rows` is changed in place and tells its watchers.
 */
export class MessageList {
  readonly rows: ShallowRef<ImMessage[]> = shallowRef([])
  private readonly held = new Map<string, ImMessage>()
  /** Recalled and deleted ones, which a late page may still bring. */
  private readonly gone = new Set<string>()

  get(id: string): ImMessage | undefined {
    return this.held.get(id)
  }

  /** The newest that has a time of the server's. */
  get newest(): ImMessage | undefined {
    return this.rows.value.findLast(({ isPlaced, isGuessed }) => isPlaced && !isGuessed)
  }

  /** Takes in what the server has, and gives the one object that everybody holds of it. By the same answer `next` was written right after it. */
  take(row: ImMessage, next?: ImMessage): ImMessage {
    const known = this.held.get(row.id)
    if (!known && (this.gone.has(row.id) || unseen.includes(row.msgType))) return row
    if (known?.isPlaced && known.createTime === row.createTime) {
      // With equal counts the server's record holds, too: a report that this user has read it may have been lost.
      if (row.readBody && row.readBody.readCount >= (known.readBody?.readCount ?? 0)) known.readBody = row.readBody
      return known
    }
    const message = Object.assign(known ?? shallowReactive(row), row, { extras: row.extras ?? {}, isPlaced: true, isGuessed: false, errMsg: '' })
    if (message.status) message.status = 'success'
    this.place(message, next)
    if (message.msgType === msgTypes.RECALL) this.drop(message.extras.recallId)
    return message
  }

  /** An answer's rows, newest first. */
  takeAll(rows: ImMessage[]): void {
    let next: ImMessage | undefined
    for (const row of rows) {
      const message = this.take(row, next)
      if (this.held.has(message.id)) next = message
    }
  }

  /** An own message: just written, or kept from an earlier run of the app. */
  write(message: ImMessage): ImMessage {
    const own = shallowReactive(message)
    this.place(own)
    return own
  }

  /** It was sent, or has failed, and the server hasn't told its time: it gets that of the newest message, and stands behind it. */
  settle(message: ImMessage): void {
    if (message.isPlaced || !this.held.has(message.id)) return
    this.place(Object.assign(message, { createTime: this.newest?.createTime ?? message.createTime, isPlaced: true, isGuessed: true }))
  }

  /** It won't be sent. */
  fail(message: ImMessage, errMsg: string): void {
    Object.assign(message, { status: 'error', errMsg })
    this.settle(message)
  }

  drop(id: string): void {
    this.gone.add(id)
    const message = this.held.get(id)
    if (!message) return
    this.held.delete(id)
    this.rows.value.splice(this.rows.value.lastIndexOf(message), 1)
    triggerRef(this.rows)
  }

  /** Starts again from a newest page. What wasn't sent stays, and what was pushed while the page was on its way. */
  restart(page: ImMessage[]): void {
    const newest = page[0]?.createTime ?? 0
    const ids = new Set(page.map(({ id }) => id))
    // One with a guessed time needn't be kept: it is on the page, or older, or about to be pushed.
    this.keep((message) => isUnsent(message) || ids.has(message.id) || (!message.isGuessed && message.createTime > newest))
    this.takeAll(page)
  }

  /** Forgets the old ones. */
  trim(count: number): void {
    const first = this.rows.value.length - count
    if (first > 0) this.keep((message, place) => isUnsent(message) || place >= first)
  }

  /** The user has cleared the records. What is still on its way stays. */
  clear(): void {
    this.keep(({ isPlaced }) => !isPlaced)
  }

  reset(): void {
    this.keep(() => false)
    this.gone.clear()
  }

  private keep(isKept: (message: ImMessage, place: number) => boolean): void {
    this.rows.value = this.rows.value.filter(isKept)
    const ids = new Set(this.rows.value.map(({ id }) => id))
    for (const id of this.held.keys()) if (!ids.has(id)) this.held.delete(id)
  }

  /**
   * Puts a message in its place: by the server's time, or last while it has none. Messages written here keep the order in which they
   * were written, even if the server received them in another one, as after a slow upload.
   */
  private place(message: ImMessage, next?: ImMessage): void {
    const list = this.rows.value
    const was = list.lastIndexOf(message)
    const isOwn = ({ status }: ImMessage) => Boolean(status)
    const writtenBefore = new Set(list.slice(0, Math.max(was, 0)).filter(isOwn))
    const writtenAfter = new Set(was < 0 ? [] : list.slice(was + 1).filter(isOwn))
    if (was >= 0) list.splice(was, 1)
    this.held.set(message.id, message)

    let place = list.length
    if (next?.createTime === message.createTime) place = list.lastIndexOf(next)
    else if (message.isPlaced) place = this.placeByTime(message)
    const received = list.findIndex((row) => writtenAfter.has(row) && row.isPlaced && !row.isGuessed)
    if (received >= 0) place = Math.min(place, received)

    const [above, below] = [list.slice(0, place), list.slice(place)]
    list.splice(
      0,
      list.length,
      ...above.filter((row) => !writtenAfter.has(row)),
      ...below.filter((row) => writtenBefore.has(row)),
      message,
      ...above.filter((row) => writtenAfter.has(row)),
      ...below.filter((row) => !writtenBefore.has(row)),
    )
    triggerRef(this.rows)
  }

  /** A guessed time is that of the message that it stands behind. */
  private placeByTime({ createTime: time, isGuessed }: ImMessage): number {
    const isBefore = ({ isPlaced, createTime, status }: ImMessage) =>
      isPlaced && (createTime < time || (createTime === time && (isGuessed || status !== 'error')))
    return this.rows.value.findLastIndex(isBefore) + 1
  }
}
