import { createHash } from 'node:crypto'
import { names, type Name } from './names.ts'

/** Returns the id of a record of the demo data. The same kind and name always result in the same id, also in a new database. */
export function idOf(kind: string, name: string): string {
  return createHash('md5').update(`${kind} ${name}`).digest('hex')
}

export function userIdOf(name: Name): string {
  return String(10_001 + names.indexOf(name))
}
