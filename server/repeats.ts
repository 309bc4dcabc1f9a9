import { now } from './times.ts'

/** Whoever sends the same again so soon, in seconds, hasn't heard that it arrived. The app alone waits a minute for that. */
const patience = 600
const day = 86_400

/** For what may wait as a draft: with a picture or a clip it is the same for a whole day, since each upload has an address of its own. */
export const patienceWith = (uploads: readonly unknown[]): number => (uploads.length ? day : patience)

/**
 * The record among these that somebody has made by telling the same, which they then get in place of a second one. `told` is
 * all that they decide, and who they are. What was changed or deleted since tells something else; what has no date is never
 * wanted twice.
 */
export function madeBefore<Row extends object>(rows: readonly Readonly<Row>[], told: Partial<Row>, seconds = patience): Readonly<Row> | undefined {
  const isRecent = (row: object): boolean => !('createDate' in row) || Number(row.createDate) > now() - seconds
  const names = Object.keys(told) as (keyof Row)[]
  return rows.findLast((row) => isRecent(row) && names.every((name) => wordsOf(row[name]) === wordsOf(told[name])))
}

/** Without the ids that the server gives to parts of a record, such as the options of a poll. */
const wordsOf = (value: unknown): string | undefined => JSON.stringify(value, (name, part: unknown) => (name === 'id' ? undefined : part))
