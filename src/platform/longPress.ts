import type { ObjectDirective } from 'vue'

/** `v-long-press="handler"`: a finger rests on the element for half a second. Who moves or lifts it earlier does something else. */
const restTime = 500
const slack = 8

type Handler = () => void
const handlers = new WeakMap<HTMLElement, Handler>()
const follow = (element: HTMLElement, { value }: { value: Handler }) => void handlers.set(element, value)

export const vLongPress: ObjectDirective<HTMLElement, Handler> = {
  created(element, binding) {
    follow(element, binding)
    let timer = 0
    let start = { x: 0, y: 0 }
    let hasRested = false
    const end = () => clearTimeout(timer)

    element.addEventListener('pointerdown', ({ isPrimary, x, y }) => {
      end()
      hasRested = false
      if (!isPrimary) return
      start = { x, y }
      timer = window.setTimeout(() => {
        hasRested = true
        handlers.get(element)?.()
      }, restTime)
    })
    element.addEventListener('pointermove', ({ x, y }) => Math.hypot(x - start.x, y - start.y) > slack && end())
    for (const name of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(name, end)
    element.addEventListener('contextmenu', (event) => event.preventDefault())
    // Some phones still send the tap.
    element.addEventListener('click', (event) => hasRested && event.stopPropagation(), { capture: true })
  },
  updated: follow,
  // The finger may still rest where the element was.
  unmounted: (element) => void handlers.delete(element),
}
