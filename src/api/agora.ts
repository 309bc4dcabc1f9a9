import { post } from './mainAjax'

/** Gives the token with which this phone joins the channel of a call. */
export const createChannel = (channelName: string) => post<string>('/agora/createChannel', { channelName }, String)
