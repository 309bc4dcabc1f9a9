import type { SysConfig } from '../../../src/api/system.ts'
import type { Family } from '../../family.ts'

const settings: SysConfig[] = Object.entries({
  'sys.cat.upload.type': '2',
  'sys.cat.downLoadUrl': '',
  'sys.cat.auth': '0',
  'sys.cat.ios.auth': '0',
  'sys.cat.show.flag': '1',
}).map(([configKey, configValue]) => ({ configKey, configValue }))

export default {
  list: (): SysConfig[] => settings,
  getByKey: ({ input }): SysConfig | undefined => settings.find((setting) => setting.configKey === input.text('key')),
} satisfies Family
