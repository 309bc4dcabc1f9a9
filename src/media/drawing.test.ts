import { expect, it } from 'vitest'
import { clip } from './drawing'

it('ends a name that is too long in dots', () => {
  const fits = (line: string) => line.length <= 5
  expect(['一二三四五', '一二三四五六', ''].map((name) => clip(name, fits))).toEqual(['一二三四五', '一二...', ''])
})
