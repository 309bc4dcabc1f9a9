import { post } from './mainAjax'

/** Returns the token that the phone needs to join a voice or video call. `channelName` is the id of the call. */
export const createChannel = (channelName: string) => post<string>('/agora/createChannel', { channelName }, String)
