import { expect, test, vi } from 'vitest'
import { ConversationType } from '@/api/conversationType'
import IM from '@/IM'
import { Room } from './room'

vi.mock('@/IM', () => ({ default: { getHistory: vi.fn() } }))

test('updates the read marks of a short chat after a lost connection', async () => {
  const messages = [3, 2, 1].map((createTime) => ({ id: `m${createTime}`, from: '12', to: '13', chatType: ConversationType.Single, msgType: 0, content: 'hi', extras: {}, createTime }))
  const withCounts = (readCount: number) => messages.map((message) => ({ ...message, readBody: { readCount, unreadCount: 1 - readCount } }))
  const answer = (rows: typeof messages) =>
    vi.mocked(IM.getHistory).mockImplementationOnce(({ beginTime = 0 }) => Promise.resolve({ data: { friends: { 13: rows.filter(({ createTime }) => createTime >= beginTime) } } } as never))

  const room = new Room('13', ConversationType.Single, () => 0)
  answer(withCounts(0))
  await room.fill()
  room.lose()
  answer(withCounts(1))
  await room.fill()
  expect(room.pool.rows.value.map(({ readBody }) => readBody?.readCount)).toEqual([1, 1, 1])
})
