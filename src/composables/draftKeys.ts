import { get } from '@/platform/storage'

/** The storage keys for forms that the user is still filling in, one key for each of up to three open windows. */
export const openKeysOf = (draftKey: string) => [`${draftKey}.open`, `${draftKey}.open2`, `${draftKey}.open3`] as const

/** Returns true if there is a saved draft or an unfinished form. */
export const hasDraft = (draftKey: string): boolean => [draftKey, ...openKeysOf(draftKey)].some((key) => get(key))
