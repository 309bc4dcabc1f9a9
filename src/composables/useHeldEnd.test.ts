import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import { useHeldEnd } from './useHeldEnd'

test('after `letGo`, neither new content nor an earlier scroll moves the reader back to the end', async () => {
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
  expect(element.scrollTop, 'the scrolling has not begun yet').toBe(600)
  move('scroll', 599)
  height = 1060
  grow()
  expect(element.scrollTop).toBe(599)
  move('scrollend', 100)
  move('scroll', 660)
  height = 1090
  grow()
  expect(element.scrollTop, 'a reader who returns to the end stays there').toBe(1090)
})
