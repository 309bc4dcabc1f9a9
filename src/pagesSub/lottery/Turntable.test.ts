import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import Turntable from './Turntable.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function wheel(interval = 100) {
  const wrapper = mount(Turntable, { props: { list: [], interval } })
  const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)
  const lit = () => wrapper.findAll('.turntable-cell').findIndex((cell) => cell.classes('is-lit'))
  return { wrapper, board: wrapper.vm as unknown as { run: () => void; stop: (index: number) => void; fail: () => void }, wait, lit }
}

it('stops when the light next comes to the named cell, a full turn later where it stands there already', async () => {
  const { wrapper, board, wait, lit } = wheel()
  board.run()
  expect(board.run).toThrow('正在运行中,请勿重复调用开始函数')
  await wait(300)
  expect(lit()).toBe(2)
  board.stop(2.9)
  await wait(700)
  expect([lit(), wrapper.emitted('stop')]).toEqual([1, undefined])
  await wait(1000)
  expect([lit(), wrapper.emitted('stop')]).toEqual([2, [[2]]])
})

it('takes another speed from the next step on, and is put out at once', async () => {
  const { wrapper, board, wait, lit } = wheel()
  board.run()
  await wrapper.setProps({ interval: 400 })
  await wait(100)
  expect(lit()).toBe(0)
  await wait(399)
  expect(lit()).toBe(0)
  await wait(1)
  expect(lit()).toBe(1)
  board.fail()
  await wait(1000)
  expect(lit()).toBe(-1)
})

it.each([-1, 8, NaN])('knows no cell %s', (index) => expect(() => wheel().board.stop(index)).toThrow('参数错误,请输入0至7间的数字'))
