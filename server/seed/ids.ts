import { createHash } from 'node:crypto'
import { names, type Name } from './names.ts'

/** Returns the id of a record in the demonstration world. It is the same in every new database. */
export function idOf(kind: string, name: string): string {
  return createHash('md5').update(`${kind} ${name}`).digest('hex')
}

export function userIdOf(name: Name): string {
  return String(10_001 + names.indexOf(name))
}
