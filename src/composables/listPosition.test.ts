import { expect, test } from 'vitest'
import { loadedPages, nextPage, positionAfter, type ListPosition } from './listPosition'

const at = (position: Partial<ListPosition>): ListPosition => ({ list: [], pageNo: 2, pageSize: 10, actualSize: 10, removed: 0, repeated: 0, ...position })

test.each([
  { name: 'follows the last one', position: {}, page: { pageNo: 3, pageSize: 10, offset: 20 } },
  { name: 'starts earlier after rows were removed', position: { removed: 3 }, page: { pageNo: 2, pageSize: 10, offset: 17 } },
  { name: 'never starts before the list', position: { removed: 30 }, page: { pageNo: 1, pageSize: 10, offset: 0 } },
  { name: 'has the right number if the server sends larger pages than requested', position: { actualSize: 15 }, page: { pageNo: 3, pageSize: 10, offset: 30 } },
])('the next page $name', ({ position, page }) => {
  expect(nextPage(at(position))).toEqual(page)
})

test.each([
  { rows: 0, requested: 10 },
  { rows: 21, requested: 30 },
  { rows: 9000, requested: 500 },
])('requests $requested rows to load a list of $rows again', ({ rows, requested }) => {
  expect(loadedPages(at({ list: Array(rows) }))).toEqual({ pageNo: 1, pageSize: requested, offset: 0 })
})

test.each([
  { name: 'a page', after: { pageNo: 3 } },
  { name: 'a page that is larger than requested', rows: 15, after: { pageNo: 3, actualSize: 15 } },
  { name: 'all loaded pages', pageSize: 40, rows: 40, after: { pageNo: 4 } },
  { name: 'fewer rows than were loaded before', pageSize: 40, rows: 25, after: { pageNo: 2 } },
  { name: 'a page, if a row was removed before the request', position: { removed: 1 }, removedBefore: 1, after: { pageNo: 3, removed: 0 } },
  { name: 'a page, if a row was removed during the request', position: { removed: 1 }, after: { pageNo: 3, removed: 11 } },
  { name: 'a page that only repeats rows', newRows: 0, position: { repeated: 10 }, after: { pageNo: 3, repeated: 20 } },
  { name: 'a page that repeats rows because of a removal', newRows: 0, position: { removed: 9 }, removedBefore: 9, after: { pageNo: 3, removed: 0 } },
])('knows the position after $name', ({ position, pageSize = 10, rows = 10, newRows = rows, removedBefore = 0, after }) => {
  const page = { pageNo: pageSize > 10 ? 1 : 3, pageSize, offset: 0 }
  expect(positionAfter(page, { rows, newRows, removedBefore }, at(position ?? {}))).toEqual({ actualSize: 10, removed: 0, repeated: 0, ...after })
})
