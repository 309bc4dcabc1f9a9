import { expect, test, vi } from 'vitest'
import { loadOnce } from './loadOnce'

test('loads once for each argument, and again after a failure', async () => {
  const load = vi.fn((id: string | number) => Promise.resolve({ id }))
  const loadAgain = loadOnce(load)
  load.mockRejectedValueOnce(new Error('offline'))
  await expect(loadAgain(1)).rejects.toThrow('offline')
  const first = await loadAgain(1)
  expect(await loadAgain('1')).toBe(first)
  expect(await loadAgain(2)).toEqual({ id: 2 })
  expect(load).toHaveBeenCalledTimes(3)
})
