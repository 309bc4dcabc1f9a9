import { expect, it, vi } from 'vitest'
import { effectScope, reactive } from 'vue'
import { onNextPerson } from './onNextPerson'

const user = reactive({ userId: '' })
vi.mock('@/store/modules/user', () => ({ useUserStore: () => user }))

it('discards the work of a user only when a different user logs in', () => {
  const forget = vi.fn()
  effectScope().run(() => onNextPerson(forget))
  for (const userId of ['amy', '', 'amy', '']) user.userId = userId
  expect(forget).not.toHaveBeenCalled()
  user.userId = 'ben'
  expect(forget).toHaveBeenCalledOnce()
})
