/** Wraps a loader so that it loads only once for the same arguments while the app runs. After a failure, the next call loads again. */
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
