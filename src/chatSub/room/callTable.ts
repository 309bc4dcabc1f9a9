import { dictateTypes } from '@/IM'

export type CallState = 'calling' | 'ringing' | 'answering' | 'connected' | 'leaving' | 'closed' | 'failed'
export type CallEvent = 'joined' | 'answered' | 'busy' | 'refused' | 'unanswered' | 'hungUp' | 'gone' | 'videoOff' | 'left' | 'failed'

export interface CallStep {
  to: CallState
  /** The new text of the chat message about the call. Only used on the caller's phone, which sends this message after the call. */
  content?: string
  /** The signal that is sent to the other user's phone. */
  signal?: typeof dictateTypes.call | typeof dictateTypes.cancelCall | typeof dictateTypes.timeoutCall
}

/** For each state of a call, the events that change the call. All other events are ignored. */
export const callTable: Record<CallState, Partial<Record<CallEvent, CallStep>>> = {
  /** The caller's phone is joining the call. The other phone doesn't ring yet. */
  calling: {
    joined: { to: 'ringing', signal: dictateTypes.call },
    hungUp: { to: 'leaving', content: '[取消通话]' },
    gone: { to: 'leaving', content: '[取消通话]' },
    failed: { to: 'failed' },
  },
  ringing: {
    answered: { to: 'connected' },
    busy: { to: 'leaving', content: '[占线]' },
    refused: { to: 'leaving', content: '[已拒绝]' },
    unanswered: { to: 'leaving', content: '[接听超时]', signal: dictateTypes.timeoutCall },
    hungUp: { to: 'leaving', content: '[取消通话]', signal: dictateTypes.cancelCall },
    /** For example, the other user has accepted the call, but the two phones couldn't connect. */
    gone: { to: 'leaving', content: '[接听超时]' },
    /** The server has refused the call, for example because the other user has blocked the caller. */
    failed: { to: 'failed' },
  },
  /** The state after accepting an incoming call, until this phone is connected to the caller's phone. */
  answering: {
    answered: { to: 'connected' },
    unanswered: { to: 'leaving' },
    hungUp: { to: 'leaving' },
    gone: { to: 'leaving' },
    failed: { to: 'failed' },
  },
  connected: {
    videoOff: { to: 'connected', content: '[语音通话]' },
    hungUp: { to: 'leaving' },
    gone: { to: 'leaving' },
  },
  leaving: { left: { to: 'closed' } },
  closed: {},
  failed: {},
}
