import { onScopeDispose } from 'vue'

/** What an element listens to, by `v-on`, so that a finger resting on it does something. */
export function useHold(act: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const release = () => clearTimeout(timer)
  onScopeDispose(release)
  return {
    pointerdown: () => (timer = setTimeout(act, 500)),
    pointerup: release,
    pointerleave: release,
    pointercancel: release,
    contextmenu: (event: Event) => event.preventDefault(),
  }
}
