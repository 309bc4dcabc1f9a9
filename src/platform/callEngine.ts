import { BrowserCall } from './browserCall'
import type { Emitter } from './emitter'

/**
 * Transfers the sound and video of a call. `uid` 0 means this phone. A native app can use another engine: change `create` below and
 * `canCall` in `system.ts`.
 */
export interface CallEngine {
  addListener: Emitter<CallEvents>['on']
  enableAudio(): void
  /** Prepares a video call: turns on the microphone, and allows `startPreview` to turn on the camera. */
  enableVideo(): void
  startPreview(): void
  /** Rejects if the server refuses the phone or can't be reached. */
  joinChannel(token: string, channelId: string): Promise<void>
  enableLocalAudio(isOn: boolean): void
  switchCamera(): Promise<void>
  /** Turns the video off and tells the other side. */
  disableVideo(): void
  leaveChannel(): void
  destroy(): void
  /** Returns the video that `CallSurface` shows: the user's own video for `uid` 0, otherwise the video of the other side. */
  pictureOf(uid: number): CallPicture
  /** Switches between the loudspeaker and the earpiece. Undefined in browsers, which can't do this. */
  setEnableSpeakerphone?(isOn: boolean): void
  setDefaultAudioRoutetoSpeakerphone?(isOn: boolean): void
}

export interface CallEvents {
  JoinChannelSuccess: void
  /** The uid of the other side, which is now connected. */
  UserJoined: number
  /** The uid of the other side, which has left or can't be reached. */
  UserOffline: number
  LeaveChannel: void
  UserEnableVideo: { uid: number; enabled: boolean }
  Error: unknown
}

export interface CallPicture {
  stream: MediaStream
  /** True for the user's own front camera, because people know their own face from the mirror. */
  isMirrored: boolean
}

export interface CallService {
  appId: string
  address: string
  iceServers: RTCIceServer[]
}

export function create(service: CallService): CallEngine {
  return new BrowserCall(service)
}
