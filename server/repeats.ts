import { now } from './times.ts'

/** In seconds. The same data within this time counts as a repeated request, which the user sends after a lost response. */
const patience = 600
const day = 86_400

/**
 * Returns how long `madeBefore` recognises a repeated post, article or question, in seconds. With uploaded files this is a whole day, because
 * the user may keep a draft and send it much later. Each uploaded file has its own address, so two different posts can't be mixed up.
 */
export const patienceWith = (uploads: readonly unknown[]): number => (uploads.length ? day : patience)

/**
 * Returns the record that an earlier request with the same data has created, so that a repeated request doesn't create a second record.
 * `told` contains the fields that must be equal. Records without a `createDate`, such as addresses, match at any age.
 */
export function madeBefore<Row extends object>(rows: readonly Readonly<Row>[], told: Partial<Row>, seconds = patience): Readonly<Row> | undefined {
  const isRecent = (row: object): boolean => !('createDate' in row) || Number(row.createDate) > now() - seconds
  const names = Object.keys(told) as (keyof Row)[]
  return rows.findLast((row) => isRecent(row) && names.every((name) => wordsOf(row[name]) === wordsOf(told[name])))
}

/** Returns a value as text, without the ids that the server gives to parts of a record, such as the options of a poll. */
const wordsOf = (value: unknown): string | undefined => JSON.stringify(value, (name, part: unknown) => (name === 'id' ? undefined : part))
