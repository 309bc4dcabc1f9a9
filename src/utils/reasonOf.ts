/** Returns an error's message if a server or the app has written it for users, and '' for the browser's own errors, such as a TypeError. */
export function reasonOf(error: unknown): string {
  return error instanceof Error && error.constructor === Error ? error.message : ''
}

/** Returns whether an error is a server's refusal, with this `code` if given. After other errors, the request may still have succeeded. */
export function isRefusal(error: unknown, code?: string): error is Error {
  return error instanceof Error && 'retCode' in error && (!code || error.retCode === code)
}
