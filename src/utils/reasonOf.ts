/** Returns the message of an error, or '' if the message isn't for users, for example in a `TypeError`. */
export function reasonOf(error: unknown): string {
  return error instanceof Error && error.constructor === Error ? error.message : ''
}

/**
 * Returns whether an error has a `retCode`. Servers send one when they refuse a request. If `code` is given, only this code counts.
 * After an error without a `retCode`, the request may still have succeeded.
 */
export function isRefusal(error: unknown, code?: string): error is Error {
  return error instanceof Error && 'retCode' in error && (!code || error.retCode === code)
}
