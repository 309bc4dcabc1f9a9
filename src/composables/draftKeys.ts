import { get } from '@/platform/storage'

/** Where a draft lies for as long as it is written. It is still there when the phone has ended the app. */
export const openKeyOf = (draftKey: string) => `${draftKey}.open`

/** Whether something that was begun waits for its writer. */
export const hasDraft = (draftKey: string): boolean => [draftKey, openKeyOf(draftKey)].some((key) => get(key))
