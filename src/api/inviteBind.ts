import { locked } from '@/utils/locked'
import { change } from './mainAjax'

/** Tells who has invited the user, by that person's code. */
export const bindCode = locked((code: string) => change('/userSpreadLog/bindCode', { code }))
