/** What the complaint page is told about its target, where a page doesn't name it itself. */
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
