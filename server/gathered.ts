import { isDeepStrictEqual } from 'node:util'
import type { Table } from './tables.ts'

const gatherings: (() => void)[] = []

/** Prepares all functions that `gathered` has returned. This can take seconds, so the server does it when it starts. */
export function gatherAll(): void {
  for (const gather of gatherings) gather()
}

/**
 * Returns a function that finds all rows of a table with a given key, for example all comments of a user. `keysOf` returns the key or keys of
 * a row. The found rows have the same order as in the table.
 */
export function gathered<Row extends object>(table: Table<Row>, keysOf: (row: Readonly<Row>) => string | readonly string[]): (key: string) => readonly Readonly<Row>[] {
  const groups = new Map<string, Readonly<Row>[]>()
  let isGathered = false

  function gather() {
    if (isGathered) return
    groups.clear()
    for (const row of table.all()) join(row)
    isGathered = true
  }

  function keysIn(row: Readonly<Row>): string[] {
    const keys = keysOf(row)
    return typeof keys === 'string' ? [keys] : [...new Set(keys)]
  }

  function join(row: Readonly<Row>) {
    for (const key of keysIn(row)) {
      const group = groups.get(key)
      if (group) group.push(row)
      else groups.set(key, [row])
    }
  }

  table.watch((before, after) => {
    if (!isGathered) return
    if (after && !before) join(after)
    else if (before && (!after || isDeepStrictEqual(keysOf(before), keysOf(after)))) {
      for (const key of keysIn(before)) {
        const group = groups.get(key) ?? []
        groups.set(key, group.toSpliced(group.lastIndexOf(before), 1, ...(after ? [after] : [])))
      }
    } else isGathered = false
  })

  gatherings.push(gather)
  return (key) => {
    gather()
    return groups.get(key) ?? []
  }
}

/** Counts how often each id or other text occurs. */
export function tally(ids: readonly string[]): Map<string, number> {
  const counts = new Map<string, number>()
  for (const id of ids) counts.set(id, (counts.get(id) ?? 0) + 1)
  return counts
}
