import type { CircleNotice } from '../../../src/api/circle.ts'
import { page, type Family } from '../../family.ts'
import { circleNotices } from '../../seed/circleNotices.ts'

export default {
  getByCircleIdList: ({ input }): CircleNotice[] => page(circleNotices.get(input.text('id')) ?? [], input),
} satisfies Family
