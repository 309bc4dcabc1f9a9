import { createHash } from 'node:crypto'
import { names, type Name } from './names.ts'

/** Returns the id of a demo record. The id is computed from the type of the record, such as "post", and its name. */
export function idOf(kind: string, name: string): string {
  return createHash('md5').update(`${kind} ${name}`).digest('hex')
}

export function userIdOf(name: Name): string {
  return String(10_001 + names.indexOf(name))
}
