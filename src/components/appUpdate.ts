import { shallowReactive } from 'vue'
import { latestVersion, type AppUpdate } from '@/api/system'
import { BASE_URL } from '@/config'
import { get, set } from '@/platform/storage'
import { appPlatform, appRestart, compareVer, getVersion, install } from '@/utils/device'
import { jumpTo } from '@/utils/navigation'

const skippedKey = 'jumpversion'

/** The newest version of the app, and the state of its download. The download continues when the user opens other pages. */
export const update = shallowReactive({
  verInfo: undefined as AppUpdate | undefined,
  upgrading: false,
  /** In percent. */
  progress: 0,
})

let stopper = new AbortController()

/** Checks whether there is a newer version of the app. Ignores versions that the user has skipped. */
export async function check(): Promise<{ needUp: boolean; lastVersion?: AppUpdate; hasFailed?: boolean }> {
  try {
    const { version, versionCode } = await getVersion()
    const lastVersion = await latestVersion({ type: appPlatform() === 'iOS' ? 2 : 1, version: versionCode })
    if (!lastVersion) return { needUp: false }
    update.verInfo = lastVersion
    const passed = [version, get<string>(skippedKey) ?? version]
    return { needUp: passed.every((name) => compareVer(lastVersion.versionName, name)), lastVersion }
  } catch {
    return { needUp: false, hasFailed: true }
  }
}

/** Stops offering the version that `check` has found. */
export function skipVersion(): void {
  void set(skippedKey, update.verInfo?.versionName)
}

/** Installs the version that `check` has found, or opens its web address. Errors are only logged. */
export async function installUpdate(): Promise<void> {
  const { verInfo } = update
  if (!verInfo || update.upgrading) return
  if (appPlatform() === 'iOS' && verInfo.updateType === 1) return jumpTo(verInfo.apkUrl, 1)
  Object.assign(update, { upgrading: true, progress: 0 })
  stopper = new AbortController()
  try {
    await install(await fetchPackage(verInfo.apkUrl, stopper.signal))
    if (verInfo.updateType === 2) appRestart()
  } catch (error) {
    console.error('更新失败', error)
  } finally {
    update.upgrading = false
  }
}

export function abortDownload(): void {
  stopper.abort()
}

async function fetchPackage(url: string, signal: AbortSignal): Promise<string> {
  if (!isTrusted(url)) throw new Error('安装包地址不安全')
  const { downloadFile } = await import('@/media')
  const stopped = new Promise<never>((_, reject) => signal.addEventListener('abort', () => reject(new Error('已取消'))))
  const file = downloadFile({
    url,
    onProgressUpdate({ progress }, abort) {
      if (signal.aborted) abort()
      else update.progress = progress
    },
  })
  return Promise.race([file, stopped])
}

/**
 * Returns true for packages from https addresses and from the app's own server. Other packages aren't installed, because an attacker in the
 * network could have changed them.
 */
function isTrusted(url: string): boolean {
  const { protocol, host } = new URL(url, BASE_URL)
  return protocol === 'https:' || host === new URL(BASE_URL).host
}
