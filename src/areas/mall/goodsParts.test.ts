import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { GoodSort } from '@/api/goods'
import { flow } from './flow'
import GoodFilter from './GoodFilter.vue'
import PriceText from './PriceText.vue'

const named = (...lengths: number[]) => lengths.map((length) => ({ name: '粮'.repeat(length) }))

it('adds each card to the shorter column and never moves earlier cards', () => {
  const lengths = (goods: { name: string }[]) => flow(goods).map((column) => column.map(({ name }) => name.length))
  expect(lengths([])).toEqual([[], []])
  expect(lengths(named(5, 5, 25))).toEqual([[5, 25], [5]])
  expect(lengths(named(5, 5, 25, 6))).toEqual([[5, 25], [5, 6]])
})

it('reverses the order only for a second tap on the same button', async () => {
  const bar = mount(GoodFilter)
  const chosen: (GoodSort | undefined)[] = []
  for (const name of ['价格', '价格', '销量', '价格', '综合', '综合']) {
    await bar.findAll('button').find((button) => button.text() === name)?.trigger('click')
    const [sort] = bar.emitted<[GoodSort?]>('change')?.at(-1) ?? []
    chosen.push(sort)
    await bar.setProps({ sort })
  }
  const by = (value: GoodSort['value'], order: GoodSort['order']) => ({ value, order })
  expect(chosen).toEqual([by('price', 'ASC'), by('price', 'DESC'), by('total_sales', 'DESC'), by('price', 'ASC'), undefined, undefined])
  expect(bar.emitted('change')).toHaveLength(6)
})

it.each([
  [{ amount: 12 }, '¥12.00'],
  [{ amount: '9.9', former: '19.9' }, '¥9.90¥19.90'],
  [{ amount: '9.9', former: 19.9, isRaw: true, formerLabel: '原价 ' }, '¥9.9原价 ¥19.9'],
  [{ amount: 10, former: '0', isRaw: true }, '¥10'],
  [{ amount: 10, former: null }, '¥10.00'],
])('shows the price %o as %s', (props, text) => {
  expect(mount(PriceText, { props }).text()).toBe(text)
})
