import { dictateTypes } from '@/IM'

export type CallState = 'calling' | 'ringing' | 'answering' | 'connected' | 'leaving' | 'closed' | 'failed'
export type CallEvent = 'joined' | 'answered' | 'busy' | 'refused' | 'unanswered' | 'hungUp' | 'gone' | 'videoOff' | 'left' | 'failed'

export interface CallStep {
  to: CallState
  /** What the caller's record says from now on. */
  content?: string
  /** What the other side is told. */
  signal?: typeof dictateTypes.call | typeof dictateTypes.cancelCall | typeof dictateTypes.timeoutCall
}

/** Which event may do what in which state of a call. What a state doesn't name changes nothing in it. */
export const callTable: Record<CallState, Partial<Record<CallEvent, CallStep>>> = {
  /** The caller is on the way into the channel; nobody has heard of the call yet. */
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
    /** They have answered, but no connection came about. */
    gone: { to: 'leaving', content: '[接听超时]' },
    /** The server has refused the offer. */
    failed: { to: 'failed' },
  },
  /** The callee is on the way to the caller. */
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
