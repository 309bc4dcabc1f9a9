import { createHash } from 'node:crypto'
import { names, type Name } from './names.ts'

/** What the seed makes has the same id in every new world. */
export function idOf(kind: string, name: string): string {
  return createHash('md5').update(`${kind} ${name}`).digest('hex')
}

export function userIdOf(name: Name): string {
  return String(10_001 + names.indexOf(name))
}
