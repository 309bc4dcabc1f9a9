import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import NameField from './NameField.vue'
import TextField from './TextField.vue'
import { fitBytes } from './typed'

it('cuts a name to its limit without splitting an emoji', () => {
  const twelve = '一二三四五六七八九十甲乙'
  const cases = [
    [twelve, twelve],
    [`${twelve}丙`, twelve],
    ['一二三四五六七八九十甲a乙b', '一二三四五六七八九十甲ab'],
    ['一二三四五六七八九十a👨‍👩‍👧b', '一二三四五六七八九十ab'],
  ] as const
  for (const [text, kept] of cases) expect(fitBytes(text, 24)).toBe(kept)
})

it.each([
  [NameField, 'input', { limit: 4 }],
  [TextField, 'textarea', { limit: 2 }],
])('a field does not cut a word that the user is still typing with a Chinese keyboard', async (field, selector, props) => {
  const wrapper = mount(field as Component, { props: { placeholder: '', modelValue: '', ...props } })
  const { element } = wrapper.get<HTMLInputElement>(selector)
  const write = async (text: string, event: Event) => {
    element.value = text
    element.dispatchEvent(event)
    const [written] = wrapper.emitted('update:modelValue')?.at(-1) ?? []
    await wrapper.setProps({ modelValue: written })
    return element.value
  }
  element.dispatchEvent(new CompositionEvent('compositionstart'))
  expect(await write('ni hao ma', new InputEvent('input', { isComposing: true }))).toBe('ni hao ma')
  expect(await write('你好吗', new CompositionEvent('compositionend'))).toBe('你好')
  expect(await write('你好吗', new InputEvent('input'))).toBe('你好')
})

it('removing a forbidden character does not move the cursor to the end', () => {
  const wrapper = mount(TextField, { props: { modelValue: '', tidy: (text: string) => text.replace(/\s/g, '') }, attachTo: document.body })
  const { element } = wrapper.get('textarea')
  element.value = '猫躲 在沙发'
  element.setSelectionRange(3, 3)
  element.dispatchEvent(new InputEvent('input'))
  expect(element.value).toBe('猫躲在沙发')
  expect(element.selectionStart).toBe(2)
  wrapper.unmount()
})
