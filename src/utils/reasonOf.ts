/** A failure's own words, a server's above all, unless only a programmer would understand them. */
export function reasonOf(error: unknown): string {
  return error instanceof Error && error.constructor === Error ? error.message : ''
}

/** Whether a server has refused with this code. */
export function isRefusal(error: unknown, code: string): error is Error {
  return error instanceof Error && 'retCode' in error && error.retCode === code
}
