import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as api from '@/api/system'
import { appVersion } from '@/config'
import { settings, systemInfo } from '@/platform/system'
import { uploadFile } from '@/media/upload'
import { useSystemStore } from './modules/system'
import { useUserStore } from './modules/user'

const platform = systemInfo.platform
beforeEach(() => setActivePinia(createPinia()))
afterEach(() => {
  Object.assign(systemInfo, { platform })
  settings.missingApps = undefined
  uploadFile.canal = '2'
})

function serverSettings(values: Record<string, string>) {
  vi.spyOn(api, 'getBatchConfig').mockResolvedValue(Object.entries(values).map(([configKey, configValue]) => ({ configKey, configValue })))
}

test.each([
  ['android', { 'sys.cat.auth': '1' }, true],
  ['android', { 'sys.cat.auth': '0', 'sys.cat.ios.auth': '1' + appVersion.version }, false],
  ['ios', { 'sys.cat.ios.auth': '1' + appVersion.version }, true],
  ['ios', { 'sys.cat.ios.auth': '11.0.0' }, false],
  ['ios', {}, false],
])('on %s, the settings %o set the review mode to %s', async (system, values, isOn) => {
  Object.assign(systemInfo, { platform: system })
  settings.missingApps = ['com.tencent.mm']
  serverSettings(values)
  const store = useSystemStore()
  await store.initSystem()
  expect(store.examine).toBe(isOn)
})

test('the review setting for the App Store is ignored on an iPhone with WeChat', async () => {
  Object.assign(systemInfo, { platform: 'ios' })
  serverSettings({ 'sys.cat.ios.auth': '1' + appVersion.version })
  const store = useSystemStore()
  await store.initSystem()
  expect(store.examine).toBe(false)
})

test('uploads use the channel from the server settings, if the app knows it', async () => {
  for (const [value, canal] of [['1', '1'], ['9', '1'], [undefined, '1'], ['4', '4']]) {
    serverSettings(value ? { 'sys.cat.upload.type': value } : {})
    await useSystemStore().initSystem()
    expect(uploadFile.canal).toBe(canal)
  }
})

test('the messages tab shows the unread count, and a new home page loads all tabs again', () => {
  const store = useSystemStore()
  useUserStore().mixUnread({ praiseCount: 2, fansCount: 3 })
  store.setTabbarCount({ index: 0, count: 1 })
  store.setTabbarCount({ index: 7, count: 9 })
  expect(store.tabbar.map(({ count }) => count)).toEqual([1, 0, 0, 5, 0])
  for (const tab of store.tabbar) tab.load = true
  store.resetTabbar()
  expect(store.tabbar.some(({ load }) => load)).toBe(false)
})
