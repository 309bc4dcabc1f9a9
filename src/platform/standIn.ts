import { openLayer } from './layers'
import StandInSheet from './StandInSheet.vue'

/** The texts of a sheet that replaces an external service, such as a payment service. In the sheet, the user chooses how the service reacts. */
export interface StandIn {
  title: string
  text: string
  /** An important number, such as the amount to pay. */
  figure?: string
  /** The text of the main button. A tap on it makes the request succeed. */
  confirmText: string
  /** The text of a second button, if the service's screen has one. */
  otherText?: string
}

export type StandInAnswer = 'success' | 'cancel' | 'failure' | 'other'

const refusals = {
  cancel: { message: '用户取消', code: -2 },
  failure: { message: '业务内部错误', code: -100 },
  other: { message: '用户选择了其他方式', code: 30002 },
}

/** Opens the sheet that replaces the service's screen. If the user doesn't choose success there, rejects with a `ServiceError`. */
export async function callService(service: StandIn): Promise<void> {
  const answer = (await openLayer<StandInAnswer>(StandInSheet, service)) ?? 'cancel'
  if (answer !== 'success') throw new ServiceError(refusals[answer])
}

/** Creates the error for a request that the service couldn't process. */
export const failed = () => new ServiceError(refusals.failure)

/** Creates the error for a request that the app cancels itself, for example because the user has left the page meanwhile. */
export const cancelled = () => new ServiceError(refusals.cancel)

export const isCancelled = (error: unknown) => error instanceof ServiceError && error.code === refusals.cancel.code

/** The error of an external service. `code` is the service's own number for the reason. */
export class ServiceError extends Error {
  readonly code: number

  constructor({ message, code }: { message: string; code: number }) {
    super(message)
    this.code = code
  }
}
