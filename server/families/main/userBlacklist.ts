import type { BlackRecord } from '../../../src/api/attention.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { blockOf, blocks, blocksOf } from '../../records/blocks.ts'
import { userOf } from '../../records/users.ts'
import { newId } from '../../tables.ts'

export default {
  get: ({ input, userId }): BlackRecord | undefined => blockOf(userId, input.text('toUserId')),

  add({ input, userId }): void {
    const { userId: toUserId } = userOf(input.text('toUserId'))
    if (!blockOf(userId, toUserId)) blocks.put({ id: newId(), userId, toUserId })
  },

  deleteByOne({ input, userId }): void {
    const block = blockOf(userId, input.text('toUserId'))
    if (block) blocks.remove(block.id)
  },

  delete({ input, userId }): void {
    const block = blocks.get(input.text('id'))
    if (!block) return
    refuseUnless(block.userId === userId, '只能修改自己的黑名单')
    blocks.remove(block.id)
  },

  list: ({ input, userId }): BlackRecord[] => page(blocksOf(userId).toReversed(), input),
} satisfies Family
