/** A moment as the columns of a date picker: year, month, day, and sometimes hour and minute. */
type DateParts = number[]

export function partsOf(date: Date): DateParts {
  return [date.getFullYear(), date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes()]
}

interface DateColumn {
  from: number
  to: number
}

const [lowest, highest] = [
  [0, 1, 1, 0, 0],
  [9999, 12, 31, 23, 59],
]

/**
 * Returns the range of each column, so that the user can only choose a moment between `earliest` and `latest`. `chosen` is the `wanted`
 * moment, moved into these ranges.
 */
export function dateColumns(wanted: DateParts, earliest: DateParts, latest: DateParts): { columns: DateColumn[]; chosen: DateParts } {
  const chosen: DateParts = []
  const columns = wanted.map((part, place): DateColumn => {
    const isAt = (limit: DateParts) => chosen.every((fixed, index) => fixed === limit[index])
    const last = place === 2 ? new Date(chosen[0] ?? 0, chosen[1] ?? 1, 0).getDate() : (highest[place] ?? 0)
    const from = (isAt(earliest) ? earliest[place] : lowest[place]) ?? 0
    const to = (isAt(latest) ? latest[place] : last) ?? 0
    chosen.push(Math.min(Math.max(part, from), to))
    return { from, to }
  })
  return { columns, chosen }
}
