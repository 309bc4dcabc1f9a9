import { locked } from '@/utils/locked'
import { post } from './mainAjax'

/** Names by their code who has invited the user. */
export const bindCode = locked((code: string) => post('/userSpreadLog/bindCode', { code }))
