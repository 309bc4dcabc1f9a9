import { expect, it } from 'vitest'
import { dateColumns } from './dateColumns'

it('offers only dates between the two limits, and corrects a choice outside them', () => {
  const [earliest, latest] = [[2020, 3, 15, 10, 30], [2024, 2, 10, 8, 20]]
  const offered = (...wanted: number[]) => {
    const { columns, chosen } = dateColumns(wanted, earliest, latest)
    return [columns.map(({ from, to }) => `${from}-${to}`).join(' '), chosen.join(' ')]
  }
  expect(offered(2020, 1, 1, 0, 0)).toEqual(['2020-2024 3-12 15-31 10-23 30-59', '2020 3 15 10 30'])
  expect(offered(2023, 2, 31)).toEqual(['2020-2024 1-12 1-28', '2023 2 28'])
  expect(offered(2024, 2, 10, 9, 0)).toEqual(['2020-2024 1-2 1-10 0-8 0-20', '2024 2 10 8 0'])
  expect(offered(2030, 12, 31, 23, 59)).toEqual(['2020-2024 1-2 1-10 0-8 0-20', '2024 2 10 8 20'])
})
