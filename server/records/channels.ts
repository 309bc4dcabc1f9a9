import type { SentMessage } from '../../src/api/imMessage.ts'
import { refuseUnless } from '../family.ts'
import { newGuid, table } from '../tables.ts'
import { now } from '../times.ts'

/** Where the two sides of a call meet. It is remembered for a day after its end, so that who comes late hears of it. */
interface Channel {
  id: string
  /** The caller's, then that of the phone that answered first. */
  tokens: string[]
  isOver: boolean
  /** What lets the other side's phone ring. */
  offer?: Offer
  /** Seconds. */
  createDate: number
}
type Offer = Omit<SentMessage, 'createTime'>

const channels = table<Channel>('callChannel', (channel) => channel.id)
const day = 24 * 3600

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

export function noteOffer(id: string, offer: Offer): void {
  const channel = channels.get(id)
  if (channel && !channel.offer) channels.put({ ...channel, offer })
}

/** Ends a call that nobody has answered, and gives what still rings for it. */
export function callOff(id: string): Offer | undefined {
  const channel = channels.get(id)
  if (!channel || channel.tokens.length > 1) return
  endChannel(id)
  return channel.offer
}
