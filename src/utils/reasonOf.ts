/** What a failure says, if it was written for users, by the server or by the app. The browser's own errors, such as a TypeError, say nothing to them. */
export function reasonOf(error: unknown): string {
  return error instanceof Error && error.constructor === Error ? error.message : ''
}

/** Whether a server has refused, and with this code if one is named. Anything else that fails may have been done all the same. */
export function isRefusal(error: unknown, code?: string): error is Error {
  return error instanceof Error && 'retCode' in error && (!code || error.retCode === code)
}
