import { database } from './database'
import { createEmitter } from './emitter'

/**
 * The app's key-value storage. `load` reads all values into memory, so `get` needs no promise. If the disk fails or is very slow, `set` and
 * `remove` resolve with false, and the change may be lost when the app is closed.
 */

/**
 * How long the app waits for the disk, in milliseconds. After two attempts of up to `first` each, the app continues without the disk. If the
 * disk still hasn't responded after another `last`, it counts as broken.
 */
const patience = { first: 1500, last: 20_000 }

type Entry = [key: string, text: string | undefined]

/** The values by their keys. A removed value is undefined but keeps its key. Otherwise a late response of the disk would restore the value. */
const texts = new Map<string, string | undefined>()
const changes = createEmitter<Record<string, void>>()
let connection: Promise<IDBDatabase> | undefined
const otherWindows = 'BroadcastChannel' in globalThis ? new BroadcastChannel('lumeko-storage') : undefined

let tellFailure = () => {}
/** Resolves when the disk fails for the first time. A slow disk only counts as a failure after the time in `patience.last`. */
export const firstFailure = new Promise<void>((resolve) => (tellFailure = resolve))

export async function load(): Promise<void> {
  otherWindows?.addEventListener('message', ({ data }: MessageEvent<Entry[]>) => receive(data))
  await inStore('readonly', (store) => {
    const keys = store.getAllKeys()
    const values = store.getAll()
    values.onsuccess = () => receive((keys.result as string[]).map((key, place): Entry => [key, values.result[place]]).filter(([key]) => !texts.has(key)))
  })
}

/**
 * Calls the handler when the value has changed in another window, or when a slow disk delivers the value late. Returns a function that
 * removes the handler.
 */
export function onChange(key: string, handler: () => void): () => void {
  return changes.on(key, handler)
}

function receive(entries: Entry[]): void {
  // Sets all values before the first handler runs, because a handler may read several values.
  for (const [key, text] of entries) texts.set(key, text)
  for (const [key] of entries) changes.emit(key)
}

/** Returns a copy of the value. A value that can't be parsed is deleted. */
export function get<Value>(key: string): Value | undefined {
  const text = texts.get(key)
  if (text === undefined) return
  try {
    return JSON.parse(text) as Value
  } catch {
    void remove(key)
  }
}

export function set(key: string, value: unknown): Promise<boolean> {
  return write(key, value === undefined ? undefined : JSON.stringify(value))
}

export function remove(key: string): Promise<boolean> {
  return write(key, undefined)
}

const unsaved = new Set<string>()
let saving: Promise<boolean> | undefined

/** Stores values together if they are written at the same moment. Otherwise another window could read half of a session. */
function write(key: string, text: string | undefined): Promise<boolean> {
  texts.set(key, text)
  unsaved.add(key)
  return (saving ??= Promise.resolve().then(save))
}

async function save(): Promise<boolean> {
  const keys = [...unsaved]
  unsaved.clear()
  saving = undefined
  otherWindows?.postMessage(keys.map((key): Entry => [key, texts.get(key)]))
  // Each attempt writes the latest values, so a repeated attempt can't undo a later change.
  return inStore('readwrite', (store) => {
    for (const key of keys) {
      const text = texts.get(key)
      if (text === undefined) store.delete(key)
      else store.put(text, key)
    }
  })
}

/**
 * Accesses the database. Phones can close the connection to the database while the app is in the background. So if an attempt fails, it is
 * repeated with a new connection.
 */
async function inStore(mode: IDBTransactionMode, work: (store: IDBObjectStore) => void): Promise<boolean> {
  let answer = transact(mode, work)
  try {
    await within(patience.first, answer).catch(() => {
      connection = undefined
      answer = transact(mode, work)
      return within(patience.first, answer)
    })
    return true
  } catch (error) {
    console.warn('The stored values could not be accessed', error)
    within(patience.last, answer).catch(tellFailure)
    return false
  }
}

async function within(time: number, answer: Promise<void>): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const tooLong = new Promise<never>((_, reject) => (timer = setTimeout(() => reject(new Error('The database did not respond in time')), time)))
  try {
    await Promise.race([answer, tooLong])
  } finally {
    clearTimeout(timer)
  }
}

async function transact(mode: IDBTransactionMode, work: (store: IDBObjectStore) => void): Promise<void> {
  const opened = await (connection ??= open())
  await new Promise<void>((resolve, reject) => {
    const transaction = opened.transaction(database.store, mode)
    transaction.oncomplete = () => resolve()
    transaction.onabort = transaction.onerror = () => reject(transaction.error ?? new Error('The transaction failed'))
    work(transaction.objectStore(database.store))
    // Without `commit`, values that are written while the app closes could be lost.
    transaction.commit()
  })
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(database.name, database.version)
    request.onupgradeneeded = () => request.result.createObjectStore(database.store)
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error ?? new Error('The database could not be opened'))
  })
}
