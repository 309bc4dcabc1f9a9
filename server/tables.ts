import { randomUUID } from 'node:crypto'
import { chmodSync, existsSync, mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'

/**
 * A table in memory, which is also stored in a SQLite file. Rows are read-only: to change a row, put a new row in its place. This is only
 * possible inside `change`, which runs as one transaction.
 */
export interface Table<Row extends object> {
  get(id: string): Readonly<Row> | undefined
  /**
   * Returns all rows in the order in which they were added. New rows may still be added to the returned array, but its existing rows never
   * change: after a row was replaced or removed, `all` returns a new array.
   */
  all(): readonly Readonly<Row>[]
  /** Replaces the row with the same id. If there is no such row, adds the new row at the end. */
  put(row: Row): Readonly<Row>
  remove(id: string): void
  /**
   * Calls `hear(before, after)` after each change. `before` is undefined for a new row, `after` for a removed row. If both are undefined,
   * all rows may have changed.
   */
  watch(hear: Watcher<Row>): void
}

type Watcher<Row> = (before?: Readonly<Row>, after?: Readonly<Row>) => void

/** A row and its place in the order of `all`. */
interface Placed<Row> {
  row: Readonly<Row>
  place: number
}

interface Change {
  key: string
  /** The new row as JSON text, or undefined if the row was removed. */
  text?: string
  undo: () => void
}

interface Transaction {
  changes: Change[]
  /** The functions to call after the changes are saved. */
  followers: (() => unknown)[]
}

const fileName = 'world.db'
/**
 * The version of the stored rows. If the server can't read older rows any more, raise this number and convert them in `openTables`. A new
 * optional field or new demo data needs no new number.
 */
const version = 21
/** The earliest version whose rows the server can still read. */
const earliestVersion = 20
/** For each table, a function that replaces its rows with the rows from the database. */
const refills = new Map<string, (lines: { id: string; row: object }[]) => void>()
let database: Database.Database | undefined
let transaction: Transaction | undefined

/** Declares a table. `idOf` returns the id of a row, which can consist of several ids with spaces between them. */
export function table<Row extends object>(name: string, idOf: (row: Row) => string): Table<Row> {
  if (refills.has(name)) throw new Error(`There are two tables "${name}"`)
  let rows = new Map<string, Placed<Row>>()
  let lastPlace = 0
  /** True if the removal of a row was undone. The row is then at the end of `rows`, so `all` has to sort the rows first. */
  let isMixed = false
  let list: Readonly<Row>[] | undefined
  const watchers: Watcher<Row>[] = []
  const tell: Watcher<Row> = (before, after) => watchers.forEach((hear) => hear(before, after))

  refills.set(name, (lines) => {
    rows = new Map(lines.map(({ id, row }, place) => [id, { row: row as Readonly<Row>, place }]))
    lastPlace = lines.length
    isMixed = false
    list = undefined
    tell()
  })

  function note(id: string, text?: string) {
    if (!transaction) throw new Error(`A row of "${name}" was changed outside a transaction`)
    const before = rows.get(id)
    const undo = () => {
      list = undefined
      isMixed ||= !!before && !rows.has(id)
      if (before) rows.set(id, before)
      else rows.delete(id)
      tell()
    }
    transaction.changes.push({ key: JSON.stringify([name, id]), text, undo })
  }

  return {
    get: (id) => rows.get(id)?.row,
    all() {
      if (isMixed) rows = new Map([...rows].sort(([, one], [, other]) => one.place - other.place))
      isMixed = false
      return (list ??= [...rows.values()].map(({ row }) => row))
    },
    put(changed) {
      const text = JSON.stringify(changed)
      const row = frozen(JSON.parse(text) as Row)
      const id = idOf(row)
      const known = rows.get(id)
      note(id, text)
      rows.set(id, { row, place: known?.place ?? ++lastPlace })
      if (known) list = undefined
      else list?.push(row)
      tell(known?.row, row)
      return row
    },
    remove(id) {
      const known = rows.get(id)
      note(id)
      if (!known) return
      rows.delete(id)
      list = undefined
      tell(known.row)
    },
    watch: (hear) => void watchers.push(hear),
  }
}

/** Runs `work` as one transaction. `work` has to be synchronous, because the transaction ends when it returns. */
export function change<Result>(work: () => Result): Result {
  if (transaction) throw new Error('A transaction was begun inside another')
  const { changes, followers }: Transaction = (transaction = { changes: [], followers: [] })
  try {
    const result = work()
    if (changes.length) save(changes)
    followers.forEach(start)
    return result
  } catch (error) {
    for (const { undo } of changes.reverse()) undo()
    throw error
  } finally {
    transaction = undefined
  }
}

/** Runs `work` after the current transaction is saved, but not if the transaction fails. Without a transaction, runs `work` soon. */
export function afterSave(work: () => unknown): void {
  if (transaction) transaction.followers.push(work)
  else start(work)
}

/** Runs `work` asynchronously. Errors in it are only logged, so they don't affect the caller. */
function start(work: () => unknown): void {
  Promise.resolve().then(work).catch((error: unknown) => console.error('Work after a saved change has failed', error))
}

/** Opens the database in a folder and loads the rows of all declared tables. Throws if the server can't read their version. */
export function openTables(folder: string): void {
  const opened = openDatabase(folder)
  const [stored] = opened.prepare('pragma user_version').raw().get() as [number]
  // A new database has the version 0.
  if (stored && (stored < earliestVersion || stored > version)) {
    opened.close()
    throw new Error(`Another version of the app has written the data in ${folder}. Use that version, or delete the data with --reset`)
  }
  opened.exec('create table if not exists record (key text primary key, text text not null)')
  // Older data keeps its number, so that the version that has written the data can still use it.
  if (!stored) opened.exec(`pragma user_version = ${version}`)
  database = opened
  load(opened)
}

/** Opens the database in a folder for this server alone. Throws if another server uses it. */
function openDatabase(folder: string): Database.Database {
  mkdirSync(folder, { recursive: true })
  const file = join(folder, fileName)
  try {
    // Only the user account that runs the server may read the database. SQLite creates its other files with the same permissions.
    writeFileSync(file, '', { flag: 'a', mode: 0o600 })
    chmodSync(file, 0o600)
    const opened = new Database(file)
    opened.exec('pragma locking_mode = exclusive; pragma journal_mode = wal; pragma synchronous = normal')
    return opened
  } catch (error) {
    throw new Error(`Another server is working on ${folder}, or it can't be written, or its data is broken`, { cause: error })
  }
}

export function closeTables(): void {
  database?.close()
  database = undefined
}

/** Deletes the data in a folder, except the certificates that phones already trust. Throws if another server uses the folder. */
export function removeTables(folder: string): void {
  if (!existsSync(join(folder, fileName))) return
  try {
    openDatabase(folder).close()
  } catch (error) {
    // Broken data is deleted, too.
    if (error instanceof Error && error.cause instanceof Database.SqliteError && error.cause.code === 'SQLITE_BUSY') throw error
  }
  for (const name of readdirSync(folder)) if (!name.startsWith('certificate')) rmSync(join(folder, name), { recursive: true })
}

/** Saves all values as JSON texts, because the database driver crashes on a boolean and cuts texts at a NUL character. */
function save(changes: readonly Change[]): void {
  if (!database) throw new Error('The tables are not open')
  const put = database.prepare('insert into record values (?, ?) on conflict do update set text = excluded.text')
  const remove = database.prepare('delete from record where key = ?')
  database.exec('begin')
  try {
    for (const { key, text } of changes) {
      if (text === undefined) remove.run(key)
      else put.run(key, text)
    }
    database.exec('commit')
  } catch (error) {
    // If the disk is full, SQLite has already rolled back the transaction, and a second rollback would fail.
    if (database.inTransaction) database.exec('rollback')
    throw error
  }
}

function load(from: Database.Database): void {
  const lines = new Map([...refills.keys()].map((name) => [name, [] as { id: string; row: object }[]]))
  for (const [key, text] of from.prepare('select key, text from record order by rowid').raw().iterate() as Iterable<[string, string]>) {
    const [name, id] = JSON.parse(key) as [string, string]
    lines.get(name)?.push({ id, row: frozen(JSON.parse(text) as object) })
  }
  for (const [name, refill] of refills) refill(lines.get(name) ?? [])
}

function frozen<Value>(value: Value): Value {
  if (typeof value !== 'object' || !value) return value
  Object.values(value).forEach(frozen)
  return Object.freeze(value)
}

let lastId = 0

/** Returns a new id. It has only 16 digits, so that clients can convert it to a number without rounding it. */
export function newId(): string {
  lastId = Math.max(lastId + 1, Date.now() * 1000)
  return String(lastId)
}

/** Returns an id of 32 hexadecimal digits. Posts need this format, because the app shortens their ids for the QR codes of shared pictures. */
export function newGuid(): string {
  return randomUUID().replaceAll('-', '')
}
