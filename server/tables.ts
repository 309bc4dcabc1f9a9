import { randomUUID } from 'node:crypto'
import { chmodSync, existsSync, mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'

/**
 * Everything that the backend remembers: tables in memory, each row also one line of a SQLite file. Readers get frozen
 * rows; whoever changes one puts a new row in its place. Changes are made inside `change`, which is one transaction: it
 * returns when all of them are on disk, and when it throws, none has happened. What others must hear of waits for that
 * in `afterSave`.
 */
export interface Table<Row extends object> {
  get(id: string): Readonly<Row> | undefined
  /**
   * In the order in which they were first put, so the newest stands last. A new row joins the list that was given before;
   * any other change begins another list.
   */
  all(): readonly Readonly<Row>[]
  /** Adds a row, or replaces the one of the same id, which keeps its place. */
  put(row: Row): Readonly<Row>
  remove(id: string): void
  /** Tells of each change: the row as it was, unless it is new, and as it is, unless it is gone. Neither means that all may differ. */
  watch(hear: Watcher<Row>): void
}

type Watcher<Row> = (before?: Readonly<Row>, after?: Readonly<Row>) => void

/** A row and its number in the order of first puts. */
interface Placed<Row> {
  row: Readonly<Row>
  place: number
}

interface Change {
  key: string
  /** Nothing for a removed row. */
  text?: string
  undo: () => void
}

interface Transaction {
  changes: Change[]
  /** What waits until all of it is on disk. */
  followers: (() => unknown)[]
}

const fileName = 'world.db'
/**
 * Raise this when rows change their shape or the seed has more to tell: older data is dropped, with all that people have written,
 * and the world begins anew. Until then a picture that older rows name stays in `world/`, also when the seed has another.
 */
const version = 21
const refills = new Map<string, (lines: { id: string; row: object }[]) => void>()
let database: Database.Database | undefined
let transaction: Transaction | undefined

/** Declares a table; the module that owns it does so once, at its top. Two ids joined by a blank name a row as well. */
export function table<Row extends object>(name: string, idOf: (row: Row) => string): Table<Row> {
  if (refills.has(name)) throw new Error(`There are two tables "${name}"`)
  let rows = new Map<string, Placed<Row>>()
  let lastPlace = 0
  /** A removed row came back, and stands last for now. */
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

/** Runs `work`, which can't wait for anything, as one transaction. */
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

/** Runs `work` once the current transaction is on disk, and never if it is refused. Outside of one it begins at once. */
export function afterSave(work: () => unknown): void {
  if (transaction) transaction.followers.push(work)
  else start(work)
}

/** It begins when the caller is done, so its failure harms nobody. */
function start(work: () => unknown): void {
  Promise.resolve().then(work).catch((error: unknown) => console.error('What follows a change has failed', error))
}

/** Opens the data in a folder, after every table was declared. Throws when another server works on it. */
export function openTables(folder: string): void {
  mkdirSync(folder, { recursive: true })
  const file = join(folder, fileName)
  try {
    // For this account alone, whose rights the files beside it take over.
    writeFileSync(file, '', { flag: 'a', mode: 0o600 })
    chmodSync(file, 0o600)
    database = new Database(file)
    database.exec('pragma locking_mode = exclusive; pragma journal_mode = wal; pragma synchronous = normal')
    const [kept] = database.prepare('pragma user_version').raw().get() as [number]
    if (kept !== version) database.exec(`drop table if exists record; pragma user_version = ${version}`)
    database.exec('create table if not exists record (key text primary key, text text not null)')
  } catch (error) {
    throw new Error(`Another server is working on ${folder}, or it can't be written, or its data is broken`, { cause: error })
  }
  load(database)
}

export function closeTables(): void {
  database?.close()
  database = undefined
}

/** Removes all but the certificates, which phones know, and only from a folder that holds such data and that no server works on. */
export function removeTables(folder: string): void {
  if (!existsSync(join(folder, fileName))) return
  openTables(folder)
  closeTables()
  for (const name of readdirSync(folder)) if (!name.startsWith('certificate')) rmSync(join(folder, name), { recursive: true })
}

/** Only JSON texts are bound: the driver ends the process at a flag and cuts other texts at a NUL. */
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
    // A full disk has ended the transaction already.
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

/** Digits that grow with time; still an exact number where somebody counts with them. */
export function newId(): string {
  lastId = Math.max(lastId + 1, Date.now() * 1000)
  return String(lastId)
}

/** 32 hexadecimal digits: for what a poster names by a short code. */
export function newGuid(): string {
  return randomUUID().replaceAll('-', '')
}
