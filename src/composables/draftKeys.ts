import { get } from '@/platform/storage'

/** Where a draft lies for as long as it is written, one place for each window. It is still there when the phone has ended the app. */
export const openKeysOf = (draftKey: string) => [`${draftKey}.open`, `${draftKey}.open2`, `${draftKey}.open3`] as const

/** Whether something that was begun waits for its writer. */
export const hasDraft = (draftKey: string): boolean => [draftKey, ...openKeysOf(draftKey)].some((key) => get(key))
