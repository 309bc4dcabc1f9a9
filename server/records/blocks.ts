import type { BlackRecord } from '../../src/api/attention.ts'
import { refuseUnless } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** Whom a user has put on the blacklist. */
interface Block extends BlackRecord {
  userId: string
}

export const blocks = table<Block>('block', (block) => block.id)

export const blocksOf = gathered(blocks, (block) => block.userId)

export function blockOf(userId: string, toUserId: string): Readonly<Block> | undefined {
  return blocksOf(userId).find((block) => block.toUserId === toUserId)
}

/** Whom somebody has blocked can't reach them, and isn't told why. */
export function refuseBlocked(userId: string, toUserId: string): void {
  refuseUnless(!blockOf(toUserId, userId), '操作失败,请稍后尝试')
}
