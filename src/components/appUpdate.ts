import { shallowReactive } from 'vue'
import { latestVersion, type AppUpdate } from '@/api/system'
import { BASE_URL } from '@/config'
import { get, set } from '@/platform/storage'
import { appPlatform, appRestart, compareVer, getVersion, install } from '@/utils/device'
import { jumpTo } from '@/utils/navigation'

const skippedKey = 'jumpversion'

/** The newest version of the app and its one download, which goes on while pages come and go. */
export const update = shallowReactive({
  verInfo: undefined as AppUpdate | undefined,
  upgrading: false,
  /** In percent. */
  progress: 0,
})

let stopper = new AbortController()

/** Whether a version is due that the user neither has nor skipped. Nothing is known where the server gave no answer. */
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

/** The offered version isn't offered again. */
export function skipVersion(): void {
  void set(skippedKey, update.verInfo?.versionName)
}

/** Fetches and installs the version that `check` found. Settles when that has ended, well or not. */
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

/** Nobody on the way can change what comes over https or from the app's own server. */
function isTrusted(url: string): boolean {
  const { protocol, host } = new URL(url, BASE_URL)
  return protocol === 'https:' || host === new URL(BASE_URL).host
}
