import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import * as api from '@/api/group'
import { useChatStore } from '@/store/modules/chat'
import { foundGroup } from './foundGroup'

vi.mock('@/api/group', async (original) => ({ ...(await original<object>()), createGroup: vi.fn() }))

test('returns the id of a new group even if the phone cannot store it, and names the people who are not friends', async () => {
  setActivePinia(createPinia())
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(useChatStore(), 'setConversation').mockImplementation(() => {
    throw new Error('storage is full')
  })
  vi.mocked(api.createGroup).mockResolvedValueOnce({ id: 'g' } as api.GroupDetail)
  expect(await foundGroup({ name: '晒太阳' })).toBe('g')
  vi.mocked(api.createGroup).mockRejectedValueOnce(Object.assign(new Error('林夏、阿晨'), { retCode: '10022' }))
  await expect(foundGroup({ name: '晒太阳' })).rejects.toThrow('林夏、阿晨，不是你的好友')
})
