import { copyFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'
import { afterAll, beforeAll } from 'vitest'
import { closeTables, openTables } from './tables.ts'
import { clear, newFolder, startBackend, type Backend } from './testing.ts'

/** Starts a backend with new demo data. The tests of the file share this backend. */
export function testBackend(): Backend & { folder: string } {
  const folder = newFolder()
  const backend = { folder } as ReturnType<typeof testBackend>
  beforeAll(async () => void Object.assign(backend, await startBackend(folder)))
  afterAll(() => clear(folder, backend))
  return backend
}

/** Returns the records that are saved on disk, which survive a crash of the server. `key` is a JSON text with the table and the id. */
export function storedRecords(folder: string): [key: string, text: string][] {
  const copy = newFolder()
  for (const name of ['world.db', 'world.db-wal']) copyFileSync(join(folder, name), join(copy, name))
  const rows = new Database(join(copy, 'world.db')).prepare('select key, text from record order by rowid').raw().all() as [string, string][]
  rmSync(copy, { recursive: true })
  return rows
}

/** Opens empty tables for tests that call the server's functions directly, for example because they need a fake clock. */
export function testTables(): void {
  const folder = newFolder()
  beforeAll(() => openTables(folder))
  afterAll(() => {
    closeTables()
    rmSync(folder, { recursive: true })
  })
}
