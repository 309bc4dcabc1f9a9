import { msgFilter, type ImMessage } from '@/api/imMessage'
import { MessageList } from '@/IM/messageList'

/** How many messages of each chat are stored on the phone, and stay in memory after the chat is closed. Unsent messages stay, too. */
export const poolSize = 10

const pools = new Map<string, MessageList>()

/** Returns the list with the messages of a chat. All parts of the app share this list. */
export function getPool(id: string): MessageList {
  const pool = pools.get(id) ?? new MessageList()
  pools.set(id, pool)
  return pool
}

/** Empties all lists at the end of a session. The lists themselves stay, because open rooms still use them. */
export function resetPools(): void {
  for (const pool of pools.values()) pool.reset()
}

/** Returns the messages of a chat to store on the phone: the latest ones, without unsent messages, which the outbox stores. */
export function savedPool(id: string): ImMessage[] {
  const settled = getPool(id).rows.value.filter(({ isPlaced, status }) => isPlaced && status !== 'error')
  return settled.slice(-poolSize).map((message) => {
    const { avatar, nick, createTime } = message
    return { ...msgFilter(message), avatar, nick, createTime } as ImMessage
  })
}
