export const TYPES = {
  trend: '1',
  article: '2',
  comment: '3',
  pet: '4',
  circle: '圈子',
  user: '用户',
  group: '群',
  adopt: '领养',
} as const

/**
 * The types of items that users can report. The address of the complaint page contains the type as `btype`. The types for the forum are in
 * `genres` in `api/praise`.
 */
export const targets = { ...TYPES, user: '5', circle: '6', diaryRecord: '7', goods: 'good' } as const
