import type { BlackRecord } from '../../src/api/attention.ts'
import { refuseUnless } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** An entry of a user's blacklist. */
interface Block extends BlackRecord {
  userId: string
}

export const blocks = table<Block>('block', (block) => block.id)

export const blocksOf = gathered(blocks, (block) => block.userId)

export function blockOf(userId: string, toUserId: string): Readonly<Block> | undefined {
  return blocksOf(userId).find((block) => block.toUserId === toUserId)
}

/** Refuses a request of `userId` if `toUserId` has blocked this user. The error message doesn't reveal the reason. */
export function refuseBlocked(userId: string, toUserId: string): void {
  refuseUnless(!blockOf(toUserId, userId), '操作失败,请稍后尝试')
}
