import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useLikeSync } from './useLikeSync'

it('tells every other open page of a like, and no closed one', () => {
  const heard = [vi.fn(), vi.fn(), vi.fn()]
  const scopes = heard.map(() => effectScope())
  const [tell] = heard.map((listener, index) => scopes[index]?.run(() => useLikeSync(listener)))
  scopes[2]?.stop()
  const like = { id: '7', genre: 1, type: 1 } as const
  tell?.(like)
  expect(heard.map((listener) => listener.mock.calls)).toEqual([[], [[like]], []])
})
