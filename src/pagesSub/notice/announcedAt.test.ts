import { expect, it } from 'vitest'
import { announcedAt } from './announcedAt'

it('shows the time of a recent announcement, and the date of an older one', () => {
  const now = new Date(2024, 5, 10, 12)
  const times = ['2024-06-10 13:00:00', '2024-06-09 13:05:00', '2024-06-08 09:07:00', '2023-05-01 09:07:00']
  expect(times.map((time) => announcedAt(time, now))).toEqual(['13:00', '13:05', '06-08 09:07', '2023-05-01'])
})
