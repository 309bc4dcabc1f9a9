import { now } from './times.ts'

/** In seconds. If equal data arrives within this time, it counts as the repetition of a call whose response was lost. */
const patience = 600
const day = 86_400

/**
 * Returns how long `madeBefore` recognises a repeated post, article or question, in seconds. With uploads it is a whole day, because the user
 * may keep the content as a draft and send it again much later. Each upload has its own address, so different content never matches by chance.
 */
export const patienceWith = (uploads: readonly unknown[]): number => (uploads.length ? day : patience)

/**
 * Returns the record that an earlier call with the same data has created, so that a repeated call doesn't create a second one. `told`
 * contains the user's id and all fields that the user decides. A record that was changed since then doesn't match. The age of a record
 * without a `createDate` doesn't matter, because nobody needs two equal records of these kinds.
 */
export function madeBefore<Row extends object>(rows: readonly Readonly<Row>[], told: Partial<Row>, seconds = patience): Readonly<Row> | undefined {
  const isRecent = (row: object): boolean => !('createDate' in row) || Number(row.createDate) > now() - seconds
  const names = Object.keys(told) as (keyof Row)[]
  return rows.findLast((row) => isRecent(row) && names.every((name) => wordsOf(row[name]) === wordsOf(told[name])))
}

/** Returns a value as text, without the ids that the server gives to parts of a record, such as the options of a poll. */
const wordsOf = (value: unknown): string | undefined => JSON.stringify(value, (name, part: unknown) => (name === 'id' ? undefined : part))
