import { onScopeDispose, ref } from 'vue'

/** Counts down the seconds until the user can request another code. The countdown also continues while the phone sleeps. */
export function useCountdown() {
  const seconds = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined

  /** `time` is in seconds. Servers send it as a number, as text, or not at all. */
  function start(time: unknown) {
    stop()
    const end = Date.now() + (parseInt(String(time), 10) || 0) * 1000
    const tick = () => {
      seconds.value = Math.max(Math.ceil((end - Date.now()) / 1000), 0)
      if (!seconds.value) stop()
    }
    timer = setInterval(tick, 1000)
    tick()
  }

  function stop() {
    clearInterval(timer)
  }

  onScopeDispose(stop)
  return { seconds, start }
}
