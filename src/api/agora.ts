import { post } from './mainAjax'

/** Returns the token that the phone needs to join the channel of a call. */
export const createChannel = (channelName: string) => post<string>('/agora/createChannel', { channelName }, String)
