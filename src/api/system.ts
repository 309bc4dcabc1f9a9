import { get, post, rows } from './mainAjax'
import type { Flag, Link } from './records'

/** A setting that the server stores for the whole app. */
export interface SysConfig {
  configKey: string
  configValue: string
}

export interface DictRow {
  /** The text to show. */
  dictLabel: string
  /** The value to send. */
  dictValue: string
}

export interface AppUpdate {
  versionName: string
  forceUpdate: Flag
  /** Whether the app restarts after the installation: 1 no, 2 yes. With 1, the app on iOS only opens `apkUrl` and installs nothing. */
  updateType: number
  apkUrl: string
  /** The package's size, as shown to the user. */
  fileSize: string
  upDesc: string
}

/** The picture of the splash screen. `getStartImg` returns this record as JSON text. */
export interface StartImage extends Link {
  id: string
  type: number
  fileUrl: string
}

export const getByKey = (key: string) => get<SysConfig | undefined>('/sysConfig/getByKey', { key })
export const getBatchConfig = () => rows<SysConfig>('/sysConfig/list')
export const getDict = (type: string) => get<DictRow[]>('/sysDictData/getByType', { type }, [])
/** Returns a newer version of the app, if there is one. `version` is the installed `versionCode`. `type` is 1 on Android and 2 on iOS. */
export const latestVersion = (installed: { version: number; type: number }) =>
  post<AppUpdate | undefined>('/appUpdate/news', installed)
export const getStartImg = () => post<string | undefined>('/advertInfo/getStartImg', {}, String)
export const searchLog = (keywords: string, bizType: number) => post('/searchLog/add', { keywords, bizType })
