import { now } from './times.ts'

/** In seconds. If equal data arrives within this time, it counts as the repetition of a call whose response was lost. */
const patience = 600
const day = 86_400

/**
 * Returns how many seconds `madeBefore` looks back for data that can wait as a draft. With uploads it is a whole day: each upload has
 * its own address, so equal data comes from the same draft.
 */
export const patienceWith = (uploads: readonly unknown[]): number => (uploads.length ? day : patience)

/**
 * Returns the record that an earlier call with the same data has made, so that a repeated call makes no second one. `told` contains the
 * user's id and all fields that the user decides. A record that was changed since then doesn't match. A record without a
 * `createDate` matches however old it is, because nobody needs two equal ones.
 */
export function madeBefore<Row extends object>(rows: readonly Readonly<Row>[], told: Partial<Row>, seconds = patience): Readonly<Row> | undefined {
  const isRecent = (row: object): boolean => !('createDate' in row) || Number(row.createDate) > now() - seconds
  const names = Object.keys(told) as (keyof Row)[]
  return rows.findLast((row) => isRecent(row) && names.every((name) => wordsOf(row[name]) === wordsOf(told[name])))
}

/** Returns a value as text, without the ids that the server gives to parts of a record, such as the options of a poll. */
const wordsOf = (value: unknown): string | undefined => JSON.stringify(value, (name, part: unknown) => (name === 'id' ? undefined : part))
