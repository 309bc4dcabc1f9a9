import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import { useHeldEnd } from './useHeldEnd'

test('once the reader is let go from the end, neither new content nor the end of an earlier scroll pulls them back', async () => {
  let grow = () => {}
  vi.stubGlobal('ResizeObserver', class {
    constructor(measure: () => void) {
      grow = measure
    }

    observe() {}
  })
  const element = document.createElement('div')
  element.append('', document.createElement('p'))
  let height = 1000
  Object.defineProperties(element, { scrollHeight: { get: () => height }, clientHeight: { value: 400 }, scrollTop: { value: 0, writable: true } })
  const move = (type: 'scroll' | 'scrollend', to: number) => {
    element.scrollTop = to
    element.dispatchEvent(new Event(type))
  }
  const box = shallowRef<HTMLElement | null>(null)
  const { letGo } = effectScope().run(() => useHeldEnd(box)) ?? { letGo: () => {} }
  box.value = element
  await nextTick()
  grow()
  move('scroll', 600)

  letGo()
  move('scrollend', 600)
  height = 1030
  grow()
  expect(element.scrollTop, 'the way there has yet to begin').toBe(600)
  move('scroll', 599)
  height = 1060
  grow()
  expect(element.scrollTop).toBe(599)
  move('scrollend', 100)
  move('scroll', 660)
  height = 1090
  grow()
  expect(element.scrollTop, 'who comes back to the end stays there').toBe(1090)
})
