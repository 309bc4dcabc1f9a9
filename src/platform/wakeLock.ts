/** Keeps the screen on until the returned function is called. Does nothing if the browser doesn't support it. */
export function keepScreenOn(): () => void {
  const end = new AbortController()
  let lock: WakeLockSentinel | undefined
  const ask = async () => {
    if (document.hidden) return
    lock = await navigator.wakeLock?.request('screen').catch(() => undefined)
    if (end.signal.aborted) void lock?.release()
  }
  void ask()
  // The browser releases the lock whenever the app is hidden, so the lock is requested again when the app becomes visible.
  document.addEventListener('visibilitychange', () => void ask(), end)
  return () => {
    end.abort()
    void lock?.release()
  }
}
