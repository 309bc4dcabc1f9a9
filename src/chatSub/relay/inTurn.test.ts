import { expect, it } from 'vitest'
import { inTurn } from './inTurn'

const rowsOf = (name: string, count: number) => Array.from({ length: count }, (_, place) => `${name}${place}`)
const source = (rows: string[]) => (page: { pageNo: number; pageSize: number }) => Promise.resolve(rows.slice((page.pageNo - 1) * page.pageSize, page.pageNo * page.pageSize))

it('returns every row once, list after list', async () => {
  for (const counts of [[0, 0], [3, 4], [10, 3], [12, 25], [0, 10]] as const) {
    const lists = counts.map((count, place) => rowsOf('ab'.charAt(place), count))
    const load = inTurn(...lists.map(source))
    const pages: string[][] = []
    do pages.push(await load({ pageNo: pages.length + 1, pageSize: 10 }))
    while (pages.at(-1)?.length)
    expect(pages.flat()).toEqual(lists.flat())
  }
})

it('skips no rows after a failed request, or after a restart during a request', async () => {
  let isBroken = true
  const friends = source(rowsOf('a', 13))
  const follows = (page: { pageNo: number; pageSize: number }) => (isBroken ? Promise.reject(new Error('no network')) : source(rowsOf('b', 2))(page))
  const load = inTurn(friends, follows)
  await load({ pageNo: 1, pageSize: 10 })
  await expect(load({ pageNo: 2, pageSize: 10 })).rejects.toThrow('no network')
  isBroken = false
  const late = load({ pageNo: 2, pageSize: 10 })
  expect(await load({ pageNo: 1, pageSize: 10 })).toEqual(rowsOf('a', 10))
  await late
  const second = ['a10', 'a11', 'a12', 'b0', 'b1']
  expect(await load({ pageNo: 2, pageSize: 10 })).toEqual(second)
  expect(await load({ pageNo: 2, pageSize: 10 }), 'the same page, loaded again').toEqual(second)
})
