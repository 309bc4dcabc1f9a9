import { locked } from '@/utils/locked'
import { change } from './mainAjax'

/** Saves which other user has invited this user. `code` is the invite code of the other user. */
export const bindCode = locked((code: string) => change('/userSpreadLog/bindCode', { code }))
