import { locked } from '@/utils/locked'
import { change } from './mainAjax'

/** Names by their code who has invited the user. */
export const bindCode = locked((code: string) => change('/userSpreadLog/bindCode', { code }))
