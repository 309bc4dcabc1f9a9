import type { dictateTypes, SentMessage } from '../../src/api/imMessage.ts'
import { refuseUnless } from '../family.ts'
import { newGuid, table } from '../tables.ts'
import { now } from '../times.ts'

/** A call between two phones. It is stored for a day, so that unanswered calls can be counted. */
interface Channel {
  id: string
  /** The caller's token, then that of the phone that answered. */
  tokens: string[]
  isOver: boolean
  /** True once the chat contains a message about the call. */
  isRecorded?: boolean
  /** The signal that makes the other phone ring. */
  offer?: Signal
  /** The latest signal to each of the two users, by user id. */
  latest?: Record<string, Signal & { createTime: number }>
  /** Unix time in seconds. */
  createDate: number
}
type Signal = Omit<SentMessage, 'createTime' | 'msgType' | 'extras'> & { msgType: number; extras: object }

const channels = table<Channel>('callChannel', (channel) => channel.id)
const day = 24 * 3600
/** The time in milliseconds after which an unanswered call ends. */
const patience = 30_000
const { call, cancelCall } = { call: 100, cancelCall: 103 } satisfies Partial<typeof dictateTypes>

/** Adds a phone to a call and returns its token. The first phone creates the call. */
export function takeSeat(id: string): string {
  for (const old of channels.all().filter(({ createDate }) => createDate < now() - day)) channels.remove(old.id)
  const channel = channels.get(id) ?? { id, tokens: [], isOver: false, createDate: now() }
  refuseUnless(!channel.isOver, '通话已结束')
  refuseUnless(channel.tokens.length < 2, '已在其他设备上接听')
  const token = `${id}.${newGuid()}`
  channels.put({ ...channel, tokens: [...channel.tokens, token] })
  return token
}

/** Returns the call that a token belongs to, unless it is over. */
export function channelOf(token: string): Readonly<Channel> | undefined {
  const channel = channels.get(token.replace(/\..*/, ''))
  return channel?.tokens.includes(token) && !channel.isOver ? channel : undefined
}

export function endChannel(id: string): void {
  const channel = channels.get(id)
  if (channel) channels.put({ ...channel, isOver: true })
}

/**
 * Stores a signal in its call, because the receiver's phone may be offline. Returns false if the two users have no such call. A signal
 * without a `roomId` rejects the latest call from its receiver.
 */
export function noteSignal(signal: Signal): boolean {
  const { from, to = '', msgType, extras } = signal
  const channel = 'roomId' in extras ? channels.get(String(extras.roomId)) : channels.all().findLast(({ offer }) => offer?.from === to && offer.to === from)
  const offer = channel?.offer ?? (msgType === call ? signal : undefined)
  const isBetweenThem = [from, to].every((id) => id === offer?.from || id === offer?.to)
  if (!channel || !isBetweenThem || (msgType === call && channel.offer)) return false
  const kept = { ...signal, extras: { ...extras, roomId: channel.id }, createTime: Date.now() }
  channels.put({ ...channel, offer, latest: { ...channel.latest, [to]: kept } })
  return true
}

/** Marks a call as recorded when its caller sends the chat message about it. Returns false if every call has one already. */
export function noteRecord(from: string, to: string): boolean {
  const channel = channels.all().find(({ offer, isRecorded }) => offer?.from === from && offer.to === to && !isRecorded)
  if (channel) channels.put({ ...channel, isRecorded: true })
  return Boolean(channel)
}

/** Returns how many calls within a day one user has made to another without an answer. */
export function missedCalls(from: string, to: string): number {
  return channels.all().filter(({ offer, tokens }) => offer?.from === from && offer.to === to && tokens.length < 2).length
}

/** Returns the signals that a phone has missed before it connected: for a call that still rings, or one that has just ended. */
export function newsOfCalls(userId: string): Signal[] {
  return channels.all().flatMap(({ latest, tokens, isOver }) => {
    const signal = latest?.[userId]
    const isPast = !signal || signal.createTime <= Date.now() - patience
    const ringsNoMore = signal?.msgType === call && (isOver || tokens.length > 1)
    return isPast || ringsNoMore ? [] : signal
  })
}

/** Ends a call that nobody has answered. Returns the signal that stops the other phone from ringing. */
export function callOff(id: string): Signal | undefined {
  const channel = channels.get(id)
  if (!channel || channel.tokens.length > 1) return
  endChannel(id)
  if (!channel.offer) return
  const signal = { ...channel.offer, id: newGuid(), msgType: cancelCall, content: '[取消通话]' }
  noteSignal(signal)
  return signal
}
