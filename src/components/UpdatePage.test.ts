import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { latestVersion, type AppUpdate } from '@/api/system'
import { openOutside } from '@/platform/runtime'
import { appPlatform } from '@/utils/device'
import UpdatePage from './UpdatePage.vue'

vi.mock('@/api/system')
vi.mock('@/platform/runtime')
vi.mock('@/utils/device', { spy: true })

it('an iPhone opens the web address of the new version and closes the dialog', async () => {
  vi.mocked(appPlatform).mockReturnValue('iOS')
  vi.mocked(latestVersion).mockResolvedValue({ versionName: '99.0', apkUrl: 'https://apps.example/1', updateType: 1 } as AppUpdate)
  const host = mount(UpdatePage)
  await host.vm.check()
  host.vm.upgrade()
  await vi.waitFor(() => expect(host.text()).toContain('99.0'))
  await host.get('.is-main').trigger('click')
  expect(openOutside).toHaveBeenCalledWith('https://apps.example/1')
  await vi.waitFor(() => expect(host.text()).toBe(''))
})
