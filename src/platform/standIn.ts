import { openLayer } from './layers'
import StandInSheet from './StandInSheet.vue'

/**
 * Some services come only with the operator's contract. A sheet stands in for their screens: whoever uses the app, a
 * person or a test, chooses how the service answers.
 */
export interface StandIn {
  /** What the service's own screen would say. */
  title: string
  text: string
  /** The one number that it is about, such as what is to be paid. */
  figure?: string
  /** The button for success. */
  confirmText: string
  /** A further way that the screen offers. */
  otherText?: string
}

export type StandInAnswer = 'success' | 'cancel' | 'failure' | 'other'

const refusals = {
  cancel: { message: '用户取消', code: -2 },
  failure: { message: '业务内部错误', code: -100 },
  other: { message: '用户选择了其他方式', code: 30002 },
}

/** Settles on success and rejects with the reason otherwise. */
export async function callService(service: StandIn): Promise<void> {
  const answer = (await openLayer<StandInAnswer>(StandInSheet, service)) ?? 'cancel'
  if (answer !== 'success') throw new ServiceError(refusals[answer])
}

/** What a service says that could do nothing with what it got. */
export const failed = () => new ServiceError(refusals.failure)

/** For whoever went away before its screen came. */
export const cancelled = () => new ServiceError(refusals.cancel)

/** Whether the user has left the service's screen themselves. */
export const isCancelled = (error: unknown) => error instanceof ServiceError && error.code === refusals.cancel.code

/** `code` is the number that the service gives for the reason. */
export class ServiceError extends Error {
  readonly code: number

  constructor({ message, code }: { message: string; code: number }) {
    super(message)
    this.code = code
  }
}
