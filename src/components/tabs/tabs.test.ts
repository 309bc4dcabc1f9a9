import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import BaseNav from './BaseNav.vue'
import CustomNav from './CustomNav.vue'

const selected = (tabs: ReturnType<typeof mount>) => tabs.get('[aria-selected=true]').text()

it('BaseNav selects the tapped tab, unless its parent keeps the old value', async () => {
  const list = ['动态', '文章', '收藏']
  const own = mount(BaseNav, { props: { list } })
  await own.findAll('button')[2]?.trigger('click')
  expect(selected(own)).toBe('收藏')
  const refused = mount(BaseNav, { props: { list, modelValue: 1, 'onUpdate:modelValue': () => {} } })
  await refused.findAll('button')[2]?.trigger('click')
  expect(selected(refused)).toBe('文章')
})

it('CustomNav only changes when its parent updates it', async () => {
  const nav = mount(CustomNav, { props: { navs: ['最新', '最热'], cur: 1 } })
  await nav.findAll('button')[0]?.trigger('click')
  expect(selected(nav)).toBe('最热')
  expect(nav.emitted('change')).toEqual([[0]])
  await nav.setProps({ cur: 0 })
  expect(selected(nav)).toBe('最新')
})
