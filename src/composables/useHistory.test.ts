import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import type { UserInfo } from '@/api/user'
import { useUserStore } from '@/store/modules/user'
import { useHistory } from './useHistory'

it('keeps the last six search words of each user, without duplicates', async () => {
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  setActivePinia(createPinia())
  const { historyList, remember, forget } = useHistory('good_history')
  for (const word of ['一', '二', '三', '四', '五', '六', '七', '三']) remember(word)
  expect(useHistory('good_history').historyList.value).toEqual(['三', '七', '六', '五', '四', '二'])
  expect(useHistory('historyList').historyList.value).toEqual([])

  await useUserStore().login({ token: 'amy', userInfo: { userId: 'amy' } as UserInfo })
  await nextTick()
  expect(historyList.value).toEqual([])
  remember('八')
  await useUserStore().logout()
  await nextTick()
  expect(historyList.value).not.toContain('八')
  forget()
  expect(useHistory('good_history').historyList.value).toEqual([])
})
