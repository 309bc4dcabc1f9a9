import { now } from './times.ts'

/** The usual time in which equal data counts as a repeated request after a lost response, in seconds. */
const patience = 600
const day = 86_400

/**
 * Returns within how many seconds an equal post, article or question counts as a repeated request. With uploads, this is a whole day,
 * because a new post normally contains newly uploaded files.
 */
export const patienceWith = (uploads: readonly unknown[]): number => (uploads.length ? day : patience)

/**
 * Returns the record that an earlier request with the same data has created. Use it to avoid a second record after a repeated request.
 * `told` contains the fields that must be equal. Records with a `createDate` are only found for the given number of seconds.
 */
export function madeBefore<Row extends object>(rows: readonly Readonly<Row>[], told: Partial<Row>, seconds = patience): Readonly<Row> | undefined {
  const isRecent = (row: object): boolean => !('createDate' in row) || Number(row.createDate) > now() - seconds
  const names = Object.keys(told) as (keyof Row)[]
  return rows.findLast((row) => isRecent(row) && names.every((name) => wordsOf(row[name]) === wordsOf(told[name])))
}

/** Returns a value as text for a comparison. Leaves out the ids that the server creates, such as those of poll options. */
const wordsOf = (value: unknown): string | undefined => JSON.stringify(value, (name, part: unknown) => (name === 'id' ? undefined : part))
