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

/** What can be reported, as the complaint page takes it in `btype`. For the parts of the forum it takes their `genres`. */
export const targets = { ...TYPES, user: '5', circle: '6', diaryRecord: '7', goods: 'good' } as const
