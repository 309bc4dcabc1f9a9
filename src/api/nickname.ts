import { rows } from './mainAjax'

/** Returns suggestions for a user name. */
export const randomNick = (count = 4) => rows<string>('/common/randomUserName', { count }, String)
