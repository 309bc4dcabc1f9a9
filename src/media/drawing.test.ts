import { expect, it } from 'vitest'
import { clip } from './drawing'

it('cuts a long name and ends it with dots', () => {
  const fits = (line: string) => line.length <= 5
  expect(['一二三四五', '一二三四五六', ''].map((name) => clip(name, fits))).toEqual(['一二三四五', '一二...', ''])
})
