import { expect, it, vi } from 'vitest'
import { chooseOne } from '@/platform/dialogs'
import { kindOf } from './kinds'
import { useChoices } from './useChoices'

vi.mock('@/platform/dialogs', () => ({ chooseOne: vi.fn() }))

function formOf(tag: string) {
  const kind = kindOf(tag)
  if (!kind) throw new Error(tag)
  const form = useChoices(kind)
  const choose = async (place: number, name: string) => {
    vi.mocked(chooseOne).mockImplementationOnce((names) => Promise.resolve(names.indexOf(name)))
    const row = form.rows[place]
    if (row) await form.choose(row)
    return row
  }
  return { ...form, choose }
}

it('clears the name of a vaccine when its kind changes, unless the user has typed the name', async () => {
  const form = formOf('疫苗')
  await form.choose(0, '狂犬疫苗')
  await form.choose(1, '狂犬灭活疫苗')
  await form.choose(0, '猫三联疫苗')
  expect(form.extras()).toEqual({ title: '猫三联疫苗', subTitle: '' })
  const typed = await form.choose(1, '自定义')
  if (typed) typed.text = '进口苗'
  await form.choose(0, '狂犬疫苗')
  expect(form.extras()).toEqual({ title: '狂犬疫苗', subTitle: '进口苗' })
})

it('keeps a stored type that is not among the options when the user chooses another product', async () => {
  const form = formOf('驱虫')
  form.restore({ title: '体内外同驱', subTitle: '猫用滴剂' })
  await form.choose(1, '喷剂')
  expect(form.extras()).toEqual({ title: '体内外同驱', subTitle: '喷剂' })
})
