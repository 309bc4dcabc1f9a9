import type { dictateTypes, SentMessage } from '../../src/api/imMessage.ts'
import { refuseUnless } from '../family.ts'
import { newGuid, table } from '../tables.ts'
import { now } from '../times.ts'

/** Where the two sides of a call meet. It is remembered for a day after its end, so that who comes late hears of it. */
interface Channel {
  id: string
  /** The caller's, then that of the phone that answered first. */
  tokens: string[]
  isOver: boolean
  /** The chat holds what became of it. */
  isRecorded?: boolean
  /** What lets the other side's phone ring. */
  offer?: Signal
  /** The latest signal to each of the two, by their id. */
  latest?: Record<string, Signal & { createTime: number }>
  /** Seconds. */
  createDate: number
}
type Signal = Omit<SentMessage, 'createTime' | 'msgType' | 'extras'> & { msgType: number; extras: object }

const channels = table<Channel>('callChannel', (channel) => channel.id)
const day = 24 * 3600
/** So many milliseconds a phone rings, or waits for an answer. */
const patience = 30_000
const { call, cancelCall } = { call: 100, cancelCall: 103 } satisfies Partial<typeof dictateTypes>

/** Gives the token that lets one phone in. */
export function takeSeat(id: string): string {
  for (const old of channels.all().filter(({ createDate }) => createDate < now() - day)) channels.remove(old.id)
  const channel = channels.get(id) ?? { id, tokens: [], isOver: false, createDate: now() }
  refuseUnless(!channel.isOver, '通话已结束')
  refuseUnless(channel.tokens.length < 2, '已在其他设备上接听')
  const token = `${id}.${newGuid()}`
  channels.put({ ...channel, tokens: [...channel.tokens, token] })
  return token
}

/** The channel that a token opens, unless its call is over. */
export function channelOf(token: string): Readonly<Channel> | undefined {
  const channel = channels.get(token.replace(/\..*/, ''))
  return channel?.tokens.includes(token) && !channel.isOver ? channel : undefined
}

export function endChannel(id: string): void {
  const channel = channels.get(id)
  if (channel) channels.put({ ...channel, isOver: true })
}

/** Keeps what one side of a call tells the other, whose phone may be away, and gives whether there is such a call. A refusal alone doesn't name it. */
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

/** Notes that somebody writes down what became of a call of theirs, and gives whether there is one of which they hadn't. */
export function noteRecord(from: string, to: string): boolean {
  const channel = channels.all().find(({ offer, isRecorded }) => offer?.from === from && offer.to === to && !isRecorded)
  if (channel) channels.put({ ...channel, isRecorded: true })
  return Boolean(channel)
}

/** How often somebody has called another within a day, who never answered. */
export function missedCalls(from: string, to: string): number {
  return channels.all().filter(({ offer, tokens }) => offer?.from === from && offer.to === to && tokens.length < 2).length
}

/** How the calls of somebody stand whose phone connects only now: one still rings, another has ended meanwhile. */
export function newsOfCalls(userId: string): Signal[] {
  return channels.all().flatMap(({ latest, tokens, isOver }) => {
    const signal = latest?.[userId]
    const isPast = !signal || signal.createTime <= Date.now() - patience
    const ringsNoMore = signal?.msgType === call && (isOver || tokens.length > 1)
    return isPast || ringsNoMore ? [] : signal
  })
}

/** Ends a call that nobody has answered, and gives what tells the phone that still rings for it. */
export function callOff(id: string): Signal | undefined {
  const channel = channels.get(id)
  if (!channel || channel.tokens.length > 1) return
  endChannel(id)
  if (!channel.offer) return
  const signal = { ...channel.offer, id: newGuid(), msgType: cancelCall, content: '[取消通话]' }
  noteSignal(signal)
  return signal
}
