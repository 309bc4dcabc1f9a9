/** What a person can read about a failure: its own words, or `otherwise` for an error of the browser. */
export function readable(error: unknown, otherwise: string): string {
  return error instanceof Error && error.name === 'Error' && error.message ? error.message : otherwise
}
