import { randomUUID } from 'node:crypto'
import { existsSync, mkdirSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'

/**
 * Everything that the backend remembers: tables in memory, each row also one line of a SQLite file. Readers get frozen
 * rows; whoever changes one puts a new row in its place. Changes are made inside `change`, which is one transaction: it
 * returns when all of them are on disk, and when it throws, none has happened.
 */
export interface Table<Row extends object> {
  get(id: string): Readonly<Row> | undefined
  /** In the order in which they were first put, so the newest stands last. */
  all(): readonly Readonly<Row>[]
  /** Adds a row, or replaces the one of the same id, which keeps its place. */
  put(row: Row): Readonly<Row>
  remove(id: string): void
}

interface Line {
  key: string
  /** Nothing for a removed row. */
  text?: string
}

const fileName = 'world.db'
/** Raise this when rows change their shape or the seed has more to tell: older data is dropped, and the world begins anew. */
const version = 5
const refills = new Map<string, (lines: { id: string; text: string }[]) => void>()
let unsaved: Line[] = []
let database: Database.Database | undefined
let isChanging = false

/** Declares a table; the module that owns it does so once, at its top. Two ids joined by a blank name a row as well. */
export function table<Row extends object>(name: string, idOf: (row: Row) => string): Table<Row> {
  if (refills.has(name)) throw new Error(`There are two tables "${name}"`)
  let rows = new Map<string, Row>()
  let list: readonly Row[] | undefined

  refills.set(name, (lines) => {
    rows = new Map(lines.map(({ id, text }) => [id, frozen(JSON.parse(text) as Row)]))
    list = undefined
  })

  function note(id: string, text?: string) {
    if (!isChanging) throw new Error(`A row of "${name}" was changed outside a transaction`)
    unsaved.push({ key: JSON.stringify([name, id]), text })
    list = undefined
  }

  return {
    get: (id) => rows.get(id),
    all: () => (list ??= [...rows.values()]),
    put(row) {
      const text = JSON.stringify(row)
      const stored = frozen(JSON.parse(text) as Row)
      note(idOf(row), text)
      rows.set(idOf(row), stored)
      return stored
    },
    remove(id) {
      note(id)
      rows.delete(id)
    },
  }
}

/** Runs `work`, which can't wait for anything, as one transaction. */
export function change<Result>(work: () => Result): Result {
  isChanging = true
  try {
    const result = work()
    if (unsaved.length) save()
    return result
  } catch (error) {
    if (unsaved.length) load()
    throw error
  } finally {
    unsaved = []
    isChanging = false
  }
}

/** Opens the data in a folder, after every table was declared. Throws when another server works on it. */
export function openRecords(folder: string): void {
  mkdirSync(folder, { recursive: true })
  database = new Database(join(folder, fileName))
  try {
    database.exec('pragma locking_mode = exclusive; pragma journal_mode = wal; pragma synchronous = normal')
    const [kept] = database.prepare('pragma user_version').raw().get() as [number]
    if (kept !== version) database.exec(`drop table if exists record; pragma user_version = ${version}`)
    database.exec('create table if not exists record (key text primary key, text text not null)')
  } catch (error) {
    throw new Error(`Another server is working on ${folder}, or its data is broken`, { cause: error })
  }
  load()
}

export function closeRecords(): void {
  database?.close()
  database = undefined
}

/** Removes the whole folder, but only one that holds such data and that no server works on. */
export function removeRecords(folder: string): void {
  if (!existsSync(join(folder, fileName))) return
  openRecords(folder)
  closeRecords()
  rmSync(folder, { recursive: true })
}

/** Only JSON texts are bound: the driver ends the process at a flag and cuts other texts at a NUL. */
function save(): void {
  const store = opened()
  const put = store.prepare('insert into record values (?, ?) on conflict do update set text = excluded.text')
  const remove = store.prepare('delete from record where key = ?')
  store.transaction(() => {
    for (const { key, text } of unsaved) {
      if (text === undefined) remove.run(key)
      else put.run(key, text)
    }
  })()
}

function load(): void {
  const lines = new Map([...refills.keys()].map((name) => [name, [] as { id: string; text: string }[]]))
  for (const { key, text } of opened().prepare('select key, text from record order by rowid').all() as Required<Line>[]) {
    const [name, id] = JSON.parse(key) as [string, string]
    lines.get(name)?.push({ id, text })
  }
  for (const [name, refill] of refills) refill(lines.get(name) ?? [])
}

function opened(): Database.Database {
  if (!database) throw new Error('The records are not open')
  return database
}

function frozen<Value>(value: Value): Value {
  if (typeof value !== 'object' || !value) return value
  Object.values(value).forEach(frozen)
  return Object.freeze(value)
}

let lastId = 0

/** Digits that grow with time; still an exact number where somebody counts with them. */
export function newId(): string {
  lastId = Math.max(lastId + 1, Date.now() * 1000)
  return String(lastId)
}

/** 32 hexadecimal digits: for what a poster names by a short code. */
export function newGuid(): string {
  return randomUUID().replaceAll('-', '')
}
