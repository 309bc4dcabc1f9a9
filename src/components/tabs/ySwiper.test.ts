import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { h } from 'vue'
import YSwiper from './YSwiper.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Mounts a pager with three pages, 1000 pixels high. `swipe` simulates a touch: its path from the start, and its duration in milliseconds. */
function pager() {
  const wrapper = mount(YSwiper, { slots: { default: () => [h('p'), h('p'), h('p')] } })
  Object.assign(wrapper.element, { setPointerCapture: () => {} })
  Object.defineProperty(wrapper.element, 'clientHeight', { value: 1000 })
  const strip = wrapper.get('.y-swiper-strip').element as HTMLElement
  const send = (type: string, x: number, y: number, timeStamp: number) => {
    const event = new PointerEvent(type, { clientX: x, clientY: y, pointerId: 1, isPrimary: true })
    Object.defineProperty(event, 'timeStamp', { value: timeStamp })
    wrapper.element.dispatchEvent(event)
  }
  const swipe = (path: [x: number, y: number][], held: number, end = 'pointerup') => {
    send('pointerdown', 500, 500, 0)
    for (const [x, y] of path) send('pointermove', 500 + x, 500 + y, held / 2)
    const [x, y] = path.at(-1) ?? [0, 0]
    send(end, 500 + x, 500 + y, held)
    return { style: strip.style.transform, time: /(\d+)ms/.exec(strip.style.transition)?.[1] }
  }
  return { swipe, events: () => ({ ...wrapper.emitted() }) }
}

it.each<[what: string, path: [number, number][], held: number, page: number, time?: string]>([
  ['a long slow drag turns the page', [[0, -500]], 1000, 1, '150'],
  ['a short slow drag slides back', [[0, -150]], 500, 0, '255'],
  ['a short quick drag turns the page', [[0, -150]], 150, 1, '200'],
  ['a drag down on the first page does nothing', [[0, 400]], 300, 0, '300'],
  ['a drag that starts sideways does nothing', [[50, -20], [50, -600]], 300, 0, '300'],
  ['one drag turns one page at most', [[0, -400], [0, -1900]], 300, 1],
  ['a tap does nothing', [], 80, 0, '200'],
])('%s', (_what, path, held, page, time) => {
  const { swipe, events } = pager()

  expect(swipe(path, held)).toEqual({ style: `translateY(${-100 * page}%)`, time })
  expect(events().change).toEqual(page ? [[page]] : undefined)
  vi.advanceTimersByTime(300)
  expect(events().animationfinish).toEqual([[page]])
})

it('stops at the last page, and slides back when the phone cancels a touch', () => {
  const { swipe, events } = pager()
  swipe([[0, -500]], 1000)
  swipe([[0, -500]], 1000)

  expect(swipe([[0, -500]], 1000).style).toBe('translateY(-200%)')
  expect(swipe([[0, 700]], 1000, 'pointercancel')).toEqual({ style: 'translateY(-200%)', time: '200' })
  vi.advanceTimersByTime(200)
  expect(events()).toMatchObject({ change: [[1], [2]], animationfinish: [[2]] })
})
