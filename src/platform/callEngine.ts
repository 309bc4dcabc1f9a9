import { BrowserCall } from './browserCall'
import type { Emitter } from './emitter'

/**
 * Carries the sound and the pictures of a call. The phone's own side has the uid 0. A shell with an engine of its own makes
 * that in `create`; the call page needs nothing but what stands here.
 */
export interface CallEngine {
  addListener: Emitter<CallEvents>['on']
  enableAudio(): void
  /** Sound and pictures. */
  enableVideo(): void
  /** Opens the camera. */
  startPreview(): void
  /** Rejects where the phone isn't let in. */
  joinChannel(token: string, channelId: string): Promise<void>
  enableLocalAudio(isOn: boolean): void
  switchCamera(): Promise<void>
  /** From now on there is only sound. The other side hears of it. */
  disableVideo(): void
  leaveChannel(): void
  destroy(): void
  /** What `CallSurface` shows of one side. */
  pictureOf(uid: number): CallPicture
  /** Whether the sound comes from the speaker or at the ear; missing where the phone alone decides. */
  setEnableSpeakerphone?(isOn: boolean): void
  setDefaultAudioRoutetoSpeakerphone?(isOn: boolean): void
}

export interface CallEvents {
  JoinChannelSuccess: void
  /** The other side is heard and seen, by its uid. */
  UserJoined: number
  /** It has left, or its network has. */
  UserOffline: number
  LeaveChannel: void
  UserEnableVideo: { uid: number; enabled: boolean }
  Error: unknown
}

export interface CallPicture {
  stream: MediaStream
  /** People know their own face from the mirror. */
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
