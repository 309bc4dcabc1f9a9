import type { BlackRecord } from '../../src/api/attention.ts'
import { page, type Family } from '../family.ts'
import { newId, table } from '../records.ts'
import { userOf } from '../users.ts'

interface Block extends BlackRecord {
  userId: string
}

const blocks = table<Block>('block', (block) => block.id)

export function blockOf(userId: string, toUserId: string): Readonly<Block> | undefined {
  return blocks.all().find((block) => block.userId === userId && block.toUserId === toUserId)
}

export default {
  get: ({ input, userId }) => blockOf(userId, input.text('toUserId')),

  add({ input, userId }) {
    const { userId: toUserId } = userOf(input.text('toUserId'))
    if (!blockOf(userId, toUserId)) blocks.put({ id: newId(), userId, toUserId })
  },

  deleteByOne({ input, userId }) {
    const block = blockOf(userId, input.text('toUserId'))
    if (block) blocks.remove(block.id)
  },

  delete({ input, userId }) {
    const block = blocks.get(input.text('id'))
    if (block?.userId === userId) blocks.remove(block.id)
  },

  list: ({ input, userId }) => page(blocks.all().filter((block) => block.userId === userId).reverse(), input),
} satisfies Family
