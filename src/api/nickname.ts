import { rows } from './mainAjax'

/** Names that somebody could take. */
export const randomNick = (count = 4) => rows<string>('/common/randomUserName', { count }, String)
