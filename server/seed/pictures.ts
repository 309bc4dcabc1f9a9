/** The picture on the splash screen. */
export const startPicture = '/world/start.webp'

/** The avatars for new accounts. */
export const newcomerAvatars = [
  '/world/buding-avatar.webp',
  '/world/bianbian-avatar.webp',
  '/world/tutu-avatar.webp',
  '/world/mianhua-avatar.webp',
  '/world/chaiqi-avatar.webp',
  '/world/douya-avatar.webp',
] as const
