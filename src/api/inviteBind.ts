import { locked } from '@/utils/locked'
import { change } from './mainAjax'

/** Saves who has invited the user. `code` is the invite code of that person. */
export const bindCode = locked((code: string) => change('/userSpreadLog/bindCode', { code }))
