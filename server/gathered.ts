import type { Table } from './records.ts'

/** The rows of a table by what they belong to, in their order. They are gathered anew only after a change. */
export function gathered<Row extends object>(table: Table<Row>, keyOf: (row: Readonly<Row>) => string): (key: string) => readonly Readonly<Row>[] {
  let seen: readonly Readonly<Row>[] | undefined
  const groups = new Map<string, Readonly<Row>[]>()
  return (key) => {
    if (table.all() !== seen) {
      seen = table.all()
      groups.clear()
      for (const row of seen) {
        const group = groups.get(keyOf(row))
        if (group) group.push(row)
        else groups.set(keyOf(row), [row])
      }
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
