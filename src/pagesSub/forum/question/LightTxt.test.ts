import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import LightTxt from './LightTxt.vue'

it('highlights matches that contain "<", and stays fast if no mark is closed', { timeout: 3000 }, async () => {
  const line = mount(LightTxt, { props: { txt: '体重<em>3<4</em>斤，<em>正常吗</em>' } })
  expect(line.findAll('mark').map((mark) => mark.text())).toEqual(['3<4', '正常吗'])
  const txt = '<em>'.repeat(50_000)
  await line.setProps({ txt })
  expect(line.text()).toBe(txt)
})
