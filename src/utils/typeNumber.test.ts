import { expect, it } from 'vitest'
import { typeNumber } from './typeNumber'

it('builds a number key by key and ignores keys that do not fit', () => {
  const typed = (keys: string) => [...keys].reduce((text, key) => typeNumber(text, key), '')
  expect(['12.345', '.5', '007', '1..2.3', '0.05'].map(typed)).toEqual(['12.34', '0.5', '7', '1.23', '0.05'])
})
