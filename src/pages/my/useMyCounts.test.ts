import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import * as star from '@/api/star'
import type { UserInfo } from '@/api/user'
import { storageKey } from '@/config'
import { set } from '@/platform/storage'
import { useUserStore } from '@/store/modules/user'
import { useMyCounts } from './useMyCounts'

it('shows users only their own counts, and guests zeros', async () => {
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  vi.spyOn(star, 'myListCount').mockImplementation(({ userId }) => Promise.resolve(userId.length))
  vi.spyOn(star, 'circleCount').mockImplementation(({ userId }) => (userId === 'amy' ? Promise.reject(new Error('502')) : Promise.resolve(7)))
  // Amy has a draft, because the phone closed the app while she was writing.
  await set(`${storageKey.postDraft}amy.open`, { content: '' })
  setActivePinia(createPinia())
  const user = useUserStore()
  const { counts } = effectScope().run(useMyCounts) ?? {}
  const logIn = (userId: string) => user.login({ token: userId, userInfo: { userId } as UserInfo })

  await logIn('amy')
  await vi.waitFor(() => expect(counts).toEqual({ myListCount: 3, circleCount: undefined, draftCount: 1 }))
  await logIn('robert')
  await vi.waitFor(() => expect(counts).toEqual({ myListCount: 6, circleCount: 7, draftCount: 0 }))
  await user.logout()
  expect(counts).toEqual({ myListCount: 0, circleCount: 0, draftCount: 0 })
})
