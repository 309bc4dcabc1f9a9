/** Keeps the screen on until the function that it gives is called. Where a phone can't promise that, the screen may go dark. */
export function keepScreenOn(): () => void {
  const end = new AbortController()
  let lock: WakeLockSentinel | undefined
  const ask = async () => {
    if (document.hidden) return
    lock = await navigator.wakeLock?.request('screen').catch(() => undefined)
    if (end.signal.aborted) void lock?.release()
  }
  void ask()
  // The phone takes it back whenever the app is hidden.
  document.addEventListener('visibilitychange', () => void ask(), end)
  return () => {
    end.abort()
    void lock?.release()
  }
}
