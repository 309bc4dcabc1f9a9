import { now } from './times.ts'

/** Whoever sends the same again so soon, in seconds, hasn't heard that it arrived. The app alone waits a minute for that. */
const patience = 600

/** Whether a record was made a moment ago and says all that is told now. */
export function isRepeated<Row extends { createDate: number }>(row: Readonly<Row>, told: Partial<Row>): boolean {
  return row.createDate > now() - patience && JSON.stringify({ ...row, ...told }) === JSON.stringify(row)
}
