import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import BaseNav from './BaseNav.vue'
import CustomNav from './CustomNav.vue'

const selected = (tabs: ReturnType<typeof mount>) => tabs.get('[aria-selected=true]').text()

it('BaseNav moves to the tapped tab, CustomNav waits for its host', async () => {
  const own = mount(BaseNav, { props: { list: ['动态', '文章', '收藏'], defaultIdx: 2 } })
  expect(selected(own)).toBe('收藏')
  await own.findAll('button')[0]?.trigger('click')
  expect([selected(own), own.emitted('onChange')]).toEqual(['动态', [[0]]])

  const led = mount(CustomNav, { props: { navs: ['最新', '最热'], cur: 1 } })
  await led.findAll('button')[0]?.trigger('click')
  expect([selected(led), led.emitted('change')]).toEqual(['最热', [[0]]])
  await led.setProps({ cur: 0 })
  expect(selected(led)).toBe('最新')
})
