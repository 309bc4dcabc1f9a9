import type { Table } from './tables.ts'

/** The rows of a table by what they belong to, in their order. New rows join their group; any other change gathers all anew. */
export function gathered<Row extends object>(table: Table<Row>, keyOf: (row: Readonly<Row>) => string): (key: string) => readonly Readonly<Row>[] {
  let seen: readonly Readonly<Row>[] = []
  let count = 0
  const groups = new Map<string, Readonly<Row>[]>()
  return (key) => {
    const rows = table.all()
    if (rows !== seen) {
      seen = rows
      count = 0
      groups.clear()
    }
    for (let row = rows[count]; row; row = rows[++count]) {
      const group = groups.get(keyOf(row))
      if (group) group.push(row)
      else groups.set(keyOf(row), [row])
    }
    return groups.get(key) ?? []
  }
}

/** How often each id is named. */
export function tally(ids: readonly string[]): Map<string, number> {
  const counts = new Map<string, number>()
  for (const id of ids) counts.set(id, (counts.get(id) ?? 0) + 1)
  return counts
}
