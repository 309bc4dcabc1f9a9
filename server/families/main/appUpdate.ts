import type { AppUpdate } from '../../../src/api/system.ts'
import { appVersion } from '../../../src/config.ts'
import type { Family } from '../../family.ts'

export default {
  /** Returns an update if the app is older than the version of this project, otherwise undefined. */
  news({ input }): AppUpdate | undefined {
    if (input.number('version') >= appVersion.versionCode) return
    return { versionName: appVersion.version, forceUpdate: 0, updateType: 1, apkUrl: '', fileSize: '', upDesc: '体验优化与问题修复' }
  },
} satisfies Family
