import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import BaseNav from './BaseNav.vue'
import CustomNav from './CustomNav.vue'

const selected = (tabs: ReturnType<typeof mount>) => tabs.get('[aria-selected=true]').text()

it('BaseNav moves to the tapped tab unless its host refuses, CustomNav waits for its host', async () => {
  const list = ['动态', '文章', '收藏']
  const own = mount(BaseNav, { props: { list } })
  await own.findAll('button')[2]?.trigger('click')
  expect(selected(own)).toBe('收藏')
  const refused = mount(BaseNav, { props: { list, modelValue: 1, 'onUpdate:modelValue': () => {} } })
  await refused.findAll('button')[2]?.trigger('click')
  expect(selected(refused)).toBe('文章')

  const led = mount(CustomNav, { props: { navs: ['最新', '最热'], cur: 1 } })
  await led.findAll('button')[0]?.trigger('click')
  expect([selected(led), led.emitted('change')]).toEqual(['最热', [[0]]])
  await led.setProps({ cur: 0 })
  expect(selected(led)).toBe('最新')
})
