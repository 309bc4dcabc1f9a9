import { msgFilter, type ImMessage } from '@/api/imMessage'
import { MessageList } from '@/IM/messageList'

/** So many messages of a chat stay when nobody looks at it, in memory and on the phone. */
export const poolSize = 10

const pools = new Map<string, MessageList>()

/** The messages of a chat: one list for everybody, whole while a room shows it. */
export function getPool(id: string): MessageList {
  const pool = pools.get(id) ?? new MessageList()
  pools.set(id, pool)
  return pool
}

/** The session has ended. A room that is still open holds its list, so the lists stay, empty. */
export function resetPools(): void {
  for (const pool of pools.values()) pool.reset()
}

/** What is stored of a chat: the latest messages that the server has. */
export function savedPool(id: string): ImMessage[] {
  const settled = getPool(id).rows.value.filter(({ isPlaced, status }) => isPlaced && status !== 'error')
  return settled.slice(-poolSize).map((message) => {
    const { avatar, nick, createTime } = message
    return { ...msgFilter(message), avatar, nick, createTime } as ImMessage
  })
}
