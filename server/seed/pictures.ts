/** Pictures that the backend hands out by itself, beside those of the posts. */
export const startPicture = '/world/start.webp'

/** A newcomer's first avatar. */
export const newcomerAvatars = [
  '/world/buding-avatar.webp',
  '/world/bianbian-avatar.webp',
  '/world/tutu-avatar.webp',
  '/world/mianhua-avatar.webp',
  '/world/chaiqi-avatar.webp',
  '/world/douya-avatar.webp',
] as const
