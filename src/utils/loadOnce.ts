/** Wraps a loader so that its results are cached while the app runs, separately for different arguments. Failures aren't cached. */
/* @__NO_SIDE_EFFECTS__ */
export function loadOnce<Args extends (string | number | undefined)[], Result>(load: (...args: Args) => Promise<Result>) {
  const results = new Map<string, Result>()
  return async (...args: Args): Promise<Result> => {
    const key = String(args)
    const result = results.get(key) ?? (await load(...args))
    results.set(key, result)
    return result
  }
}
