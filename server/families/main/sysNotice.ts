import type { SysNotice } from '../../../src/api/notice.ts'
import { page, type Family } from '../../family.ts'
import { announcements } from '../../seed/announcements.ts'

export default {
  list: ({ input }): SysNotice[] => page(announcements, input),
} satisfies Family
