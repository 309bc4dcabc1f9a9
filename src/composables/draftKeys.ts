import { get } from '@/platform/storage'

/** The keys under which a form is stored while the user fills it in, one for each window. If the phone closes the app, it is still there. */
export const openKeysOf = (draftKey: string) => [`${draftKey}.open`, `${draftKey}.open2`, `${draftKey}.open3`] as const

/** Returns true if there is a saved draft or an unfinished form. */
export const hasDraft = (draftKey: string): boolean => [draftKey, ...openKeysOf(draftKey)].some((key) => get(key))
