import type { ObjectDirective } from 'vue'

/**
 * `v-long-press="handler"` calls the handler when a finger rests on the element for half a second (`restTime`) and moves no more than 8
 * pixels (`slack`).
 */
const restTime = 500
const slack = 8

type Handler = () => void
const handlers = new WeakMap<HTMLElement, Handler>()
const follow = (element: HTMLElement, { value }: { value: Handler }) => void handlers.set(element, value)

/** Suppresses the click that some phones send after a long press, because this click could hit a menu that has just opened. */
function swallowTap() {
  const swallow = (tap: Event) => tap.stopPropagation()
  addEventListener('click', swallow, { capture: true })
  const release = () => removeEventListener('click', swallow, { capture: true })
  for (const name of ['pointerup', 'pointercancel']) addEventListener(name, () => setTimeout(release, 50), { capture: true, once: true })
  addEventListener('pointerdown', release, { capture: true, once: true })
}

export const vLongPress: ObjectDirective<HTMLElement, Handler> = {
  created(element, binding) {
    follow(element, binding)
    let timer = 0
    let start = { x: 0, y: 0 }
    const end = () => clearTimeout(timer)

    element.addEventListener('pointerdown', ({ isPrimary, x, y }) => {
      end()
      if (!isPrimary) return
      start = { x, y }
      timer = window.setTimeout(() => {
        swallowTap()
        handlers.get(element)?.()
      }, restTime)
    })
    element.addEventListener('pointermove', ({ x, y }) => Math.hypot(x - start.x, y - start.y) > slack && end())
    for (const name of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(name, end)
    // Prevents the browser's own menu. On iPhones, also keeps the user from dragging a picture out of the page.
    for (const name of ['contextmenu', 'dragstart']) element.addEventListener(name, (event) => event.preventDefault())
  },
  updated: follow,
  // The timer can still be running when the element is removed, but it must not call the handler then.
  unmounted: (element) => void handlers.delete(element),
}
