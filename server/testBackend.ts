import { rmSync } from 'node:fs'
import { afterAll, beforeAll } from 'vitest'
import { closeTables, openTables } from './tables.ts'
import { newFolder, startBackend, type Backend } from './testing.ts'

/** A backend with a fresh world, for all tests of a file. */
export function testBackend(): Backend {
  const folder = newFolder()
  const backend = {} as Backend
  beforeAll(async () => void Object.assign(backend, await startBackend(folder)))
  afterAll(async () => {
    await backend.stop()
    rmSync(folder, { recursive: true })
  })
  return backend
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
