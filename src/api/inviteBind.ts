import { locked } from '@/utils/locked'
import { change } from './mainAjax'

/** Saves who has invited the user. `code` is that person's invite code. */
export const bindCode = locked((code: string) => change('/userSpreadLog/bindCode', { code }))
