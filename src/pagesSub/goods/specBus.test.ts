import { beforeEach, expect, it } from 'vitest'
import { checkDetail, clearBus, cloneDetail, cloneSpec, createDetail, initBus, mixDetail, mixSpec, type SpecNode } from './specBus'

beforeEach(clearBus)

const colour: SpecNode = { id: '3', value: '颜色', leaf: [{ id: '11', value: '红' }, { id: '12', value: '蓝' }] }
const size: SpecNode = { id: '5', value: '尺寸', leaf: [{ id: '21', value: 'S' }, { id: '22', value: 'M' }] }

it('creates a row for each variant, and restores the specs from stored rows', () => {
  const rows = createDetail([colour, size], { price: 5, stock: 1 })
  expect(rows.map(({ groupValId, groupSpace }) => [groupValId, groupSpace])).toEqual([
    ['11_21', '颜色:红;尺寸:S'],
    ['11_22', '颜色:红;尺寸:M'],
    ['12_21', '颜色:蓝;尺寸:S'],
    ['12_22', '颜色:蓝;尺寸:M'],
  ])
  initBus(rows)
  expect(cloneSpec()).toEqual([colour, size])
  expect(createDetail([{ ...colour, leaf: [] }, size])).toEqual([])
})

it('keeps the typed price and stock of a variant as long as the variant exists', () => {
  mixSpec([colour, size])
  mixDetail(createDetail([colour, size]))
  const typed = cloneDetail().map((row, place) => ({ ...row, price: String(place + 1), stock: place ? '7' : 0 }))
  mixDetail(typed, (held, row) => ({ ...held, ...row }))
  expect(cloneDetail().every(checkDetail)).toBe(true)

  const larger = { ...size, leaf: [...size.leaf, { id: '23', value: 'L' }] }
  mixSpec([colour, larger])
  mixDetail(createDetail([colour, larger]))
  expect(cloneDetail().map(({ price, stock }) => [price, stock])).toEqual([['1', 0], ['2', '7'], ['', ''], ['3', '7'], ['4', '7'], ['', '']])

  mixDetail(createDetail([colour]))
  expect(cloneDetail().map(({ price }) => price)).toEqual(['', ''])
})
