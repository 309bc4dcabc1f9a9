import type { dictateTypes, SentMessage } from '../../src/api/imMessage.ts'
import { refuseUnless } from '../family.ts'
import { newGuid, table } from '../tables.ts'
import { now } from '../times.ts'

/** A voice or video call between two phones. It is stored for at least a day, so that a user's unanswered calls can be counted. */
interface Channel {
  id: string
  /** The token of the caller's phone, then the token of the phone that has accepted the call. */
  tokens: string[]
  isOver: boolean
  /** For each call to a stranger, the caller can send one chat message about a call. True if this message was already sent. */
  isRecorded?: boolean
  /** The signal that makes the other phone ring. */
  offer?: Signal
  /** The latest signal that was sent to each of the two users, by the receiver's id. */
  latest?: Record<string, Signal & { createTime: number }>
  /** Unix time in seconds. */
  createDate: number
}
type Signal = Omit<SentMessage, 'createTime' | 'msgType' | 'extras'> & { msgType: number; extras: object }

const channels = table<Channel>('callChannel', (channel) => channel.id)
const day = 24 * 3600
/** The time after which the app ends an unanswered call, in milliseconds. Older signals aren't sent to phones any more. */
const patience = 30_000
const { call, cancelCall } = { call: 100, cancelCall: 103 } satisfies Partial<typeof dictateTypes>

/** Adds a phone to a call and returns a token for this phone. If the call doesn't exist yet, creates it. */
export function takeSeat(id: string): string {
  for (const old of channels.all().filter(({ createDate }) => createDate < now() - day)) channels.remove(old.id)
  const channel = channels.get(id) ?? { id, tokens: [], isOver: false, createDate: now() }
  refuseUnless(!channel.isOver, '通话已结束')
  refuseUnless(channel.tokens.length < 2, '已在其他设备上接听')
  const token = `${id}.${newGuid()}`
  channels.put({ ...channel, tokens: [...channel.tokens, token] })
  return token
}

/** Returns the call that a token belongs to. Returns undefined if the token is invalid or the call is over. */
export function channelOf(token: string): Readonly<Channel> | undefined {
  const channel = channels.get(token.replace(/\..*/, ''))
  return channel?.tokens.includes(token) && !channel.isOver ? channel : undefined
}

export function endChannel(id: string): void {
  const channel = channels.get(id)
  if (channel) channels.put({ ...channel, isOver: true })
}

/**
 * Stores a signal with its call, so that a phone can get the signal after a lost connection. Returns false if the sender and
 * the receiver don't both take part in a known call, or if the signal offers a call that was already offered.
 */
export function noteSignal(signal: Signal): boolean {
  const { from, to = '', msgType, extras } = signal
  // A phone can reject a call without sending the `roomId`. Then the signal belongs to the latest call that `from` has received from `to`.
  const channel = 'roomId' in extras ? channels.get(String(extras.roomId)) : channels.all().findLast(({ offer }) => offer?.from === to && offer.to === from)
  const offer = channel?.offer ?? (msgType === call ? signal : undefined)
  const isBetweenThem = [from, to].every((id) => id === offer?.from || id === offer?.to)
  if (!channel || !isBetweenThem || (msgType === call && channel.offer)) return false
  const kept = { ...signal, extras: { ...extras, roomId: channel.id }, createTime: Date.now() }
  channels.put({ ...channel, offer, latest: { ...channel.latest, [to]: kept } })
  return true
}

/** Finds a call from `from` to `to` whose chat message wasn't sent yet, and marks the message as sent. Returns false if there is none. */
export function noteRecord(from: string, to: string): boolean {
  const channel = channels.all().find(({ offer, isRecorded }) => offer?.from === from && offer.to === to && !isRecorded)
  if (channel) channels.put({ ...channel, isRecorded: true })
  return Boolean(channel)
}

/** Returns how many of the stored calls from one user to another weren't answered. */
export function missedCalls(from: string, to: string): number {
  return channels.all().filter(({ offer, tokens }) => offer?.from === from && offer.to === to && tokens.length < 2).length
}

/** Returns the call signals that a phone may have missed while it was offline. Calls that were answered or have ended aren't offered again. */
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
