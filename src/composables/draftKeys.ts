import { get } from '@/platform/storage'

/** The keys under which unfinished forms are stored while the user writes, one for each window. They survive if the phone closes the app. */
export const openKeysOf = (draftKey: string) => [`${draftKey}.open`, `${draftKey}.open2`, `${draftKey}.open3`] as const

/** Returns true if there is a saved draft or an unfinished form. */
export const hasDraft = (draftKey: string): boolean => [draftKey, ...openKeysOf(draftKey)].some((key) => get(key))
