import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { openLayer } from '@/platform/layers'
import { addBounty } from './api'
import { useBounty } from './useBounty'

vi.mock('./api', () => ({ getDetailById: () => Promise.resolve({ id: 'q' }), addBounty: vi.fn() }))
vi.mock('@/platform/layers', () => ({ openLayer: vi.fn() }))

it('reports a failed raise if the server returns a question without a bounty', async () => {
  setActivePinia(createPinia())
  useBounty('q', { hasFailed: false, load: () => {} })()
  const { raise } = vi.mocked(openLayer).mock.calls[0]?.[1] as unknown as { raise: (bounty: number) => Promise<void> }
  vi.mocked(addBounty).mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await expect(raise(20)).rejects.toThrow('Failed to fetch')
})
