import { defineStore } from 'pinia'
import { ref, watch } from 'vue'
import { getBatchConfig, getByKey } from '@/api/system'
import { appVersion } from '@/config'
import { systemInfo } from '@/platform/system'
import { unreadCount } from '@/store'
import { existApp } from '@/utils/device'

export interface TabItem {
  ref: 'home' | 'topic' | 'mw' | 'message' | 'my'
  text: string
  /** The page that the tab shows, or that the raised button opens. */
  href: string
  iconPath: string
  selectedIconPath: string
  count: number
  /** True if the badge shows a dot instead of the number. */
  isDot: boolean
  /** True once the user has switched to the tab. The first switch calls the tab's own `load` function. */
  load: boolean
  customIcon: boolean
  /** The raised button in the middle. */
  midButton?: boolean
  midButtonSize?: number
}

const unseen = { count: 0, isDot: true, load: false, customIcon: false }
const raised = { customIcon: true, midButton: true, midButtonSize: 54 }

function icons(plain: string, selected: string) {
  return { iconPath: `/static/new/${plain}`, selectedIconPath: `/static/new/${selected}` }
}

/**
 * Returns whether the App Store is reviewing this version. During the review, the server's `setting` is "1" followed by the version, for
 * example "11.2.0" for version 1.2.0. The setting is ignored on iPhones with WeChat. In browsers, WeChat counts as installed by default.
 */
function isReviewedOnIos(setting: string) {
  return systemInfo.platform === 'ios' && /^1/.test(setting) && setting.endsWith(appVersion.version) && !existApp(existApp.map.weixin)
}

/** The server's settings for the whole app, and the tab bar. */
export const useSystemStore = defineStore('system', () => {
  const downLoadUrl = ref('')
  /** True while an app store reviews the app, and until the server's settings are loaded. Some entries are hidden then. */
  const examine = ref(true)
  /** True if the app shows the entry to the pages for sellers. */
  const hasSellers = ref(false)
  const tabbar = ref<TabItem[]>([
    { ref: 'home', text: '首页', href: '/pages/home/index', ...icons('home-icon.svg', 'home-icon-selected.svg'), ...unseen },
    { ref: 'topic', text: '社区', href: '/pages/com/com', ...icons('com.png', 'com-act.png'), ...unseen },
    { ref: 'mw', text: '', href: '/pages/mw/mw', ...icons('ai-btn.png', 'ai-btn.png'), ...unseen, ...raised },
    { ref: 'message', text: '消息', href: '/pages/news/news', ...icons('msg.png', 'msg-act.png'), ...unseen },
    { ref: 'my', text: '我的', href: '/pages/my/my', ...icons('my.png', 'my-act.png'), ...unseen, isDot: false },
  ])
  watch(unreadCount, (count) => setTabbarCount({ index: tabbar.value.findIndex(({ ref }) => ref === 'message'), count }), {
    immediate: true,
    flush: 'sync',
  })

  /** A copy of `uploadFile.canal`. Thanks to this copy, `initSystem` only loads the code for uploads if the server's setting differs. */
  let uploadChannel = '2'
  async function initSystem() {
    const settings = await getBatchConfig()
    const valueOf = (key: string) => settings.find(({ configKey }) => configKey === key)?.configValue ?? ''
    const channel = valueOf('sys.cat.upload.type')
    if (channel !== uploadChannel && ['1', '2', '4'].includes(channel)) (await import('@/media/upload')).uploadFile.canal = uploadChannel = channel
    updateDownLoadUrl(valueOf('sys.cat.downLoadUrl'))
    update_examine(valueOf('sys.cat.auth') === '1' || isReviewedOnIos(valueOf('sys.cat.ios.auth')))
    hasSellers.value = valueOf('sys.cat.show.flag') === '1'
    return settings
  }

  async function fetchDlUrl() {
    updateDownLoadUrl((await getByKey('sys.cat.downLoadUrl'))?.configValue ?? '')
    return downLoadUrl.value
  }

  async function fetchExamine() {
    const value = (await getByKey('sys.cat.auth'))?.configValue ?? '0'
    update_examine(!['', '0'].includes(String(value)))
  }

  function updateDownLoadUrl(address: string) {
    downLoadUrl.value = address
  }

  function update_examine(isOn: boolean) {
    examine.value = isOn
  }

  function setTabbarCount({ index, count }: { index: number; count: number }) {
    const tab = tabbar.value[index]
    if (tab) tab.count = count
  }

  /** Called when a new home page opens. The first switch to each tab then calls the tab's own `load` function again, if it has one. */
  function resetTabbar() {
    for (const tab of tabbar.value) tab.load = false
  }

  return {
    downLoadUrl, examine, hasSellers, tabbar,
    initSystem, fetchDlUrl, fetchExamine, updateDownLoadUrl, update_examine, setTabbarCount, resetTabbar,
  }
})
