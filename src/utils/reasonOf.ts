/** Returns the message of an error, or '' if the message isn't for users, for example in a `TypeError`. */
export function reasonOf(error: unknown): string {
  return error instanceof Error && error.constructor === Error ? error.message : ''
}

/**
 * Returns whether an error has a `retCode`, as all errors have that a server returns. If `code` is given, the `retCode` must be equal to it.
 * After an error without a `retCode`, the request may still have succeeded.
 */
export function isRefusal(error: unknown, code?: string): error is Error {
  return error instanceof Error && 'retCode' in error && (!code || error.retCode === code)
}
