import { copyFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'
import { afterAll, beforeAll } from 'vitest'
import { closeTables, openTables } from './tables.ts'
import { clear, newFolder, startBackend, type Backend } from './testing.ts'

/** A backend with a fresh world, for all tests of a file. */
export function testBackend(): Backend & { folder: string } {
  const folder = newFolder()
  const backend = { folder } as ReturnType<typeof testBackend>
  beforeAll(async () => void Object.assign(backend, await startBackend(folder)))
  afterAll(() => clear(folder, backend))
  return backend
}

/** What a server would find that starts after a crash at this moment: each record's text behind its table and id. */
export function onDisk(folder: string): [key: string, text: string][] {
  const copy = newFolder()
  for (const name of ['world.db', 'world.db-wal']) copyFileSync(join(folder, name), join(copy, name))
  const rows = new Database(join(copy, 'world.db')).prepare('select key, text from record order by rowid').raw().all() as [string, string][]
  rmSync(copy, { recursive: true })
  return rows
}

/** Its tables alone, still empty: for what only shows from within, such as the passing of time. */
export function testTables(): void {
  const folder = newFolder()
  beforeAll(() => openTables(folder))
  afterAll(() => {
    closeTables()
    rmSync(folder, { recursive: true })
  })
}
