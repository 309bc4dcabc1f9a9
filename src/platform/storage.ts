import { database } from './database'
import { createEmitter } from './emitter'

/**
 * The phone's key-value storage. `load` runs once before the app starts; from then on reading needs no waiting. A
 * value is kept as JSON text, so that what a reader gets is its own copy. Writing never fails: it tells whether the
 * value is safe on disk, and what isn't lasts until the app closes.
 */
/** In milliseconds: how long each of two attempts may take before the app goes on without the disk, and after what time the disk counts as broken. */
const patience = { first: 1500, last: 20_000 }

type Entry = [key: string, text: string | undefined]

/** A removed value leaves its key, so that a late answer of the disk doesn't bring it back. */
const texts = new Map<string, string | undefined>()
const changes = createEmitter<Record<string, void>>()
let connection: Promise<IDBDatabase> | undefined
const otherWindows = 'BroadcastChannel' in globalThis ? new BroadcastChannel('lumeko-storage') : undefined

let tellFailure = () => {}
/** Settles when the disk has failed for the first time. To be slow is no failure. */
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
 * Runs when a value has changed without this window's doing: another one wrote it, or the disk answered after the start.
 * What was written together is all there by then. Gives back the function that ends it.
 */
export function onChange(key: string, handler: () => void): () => void {
  return changes.on(key, handler)
}

function receive(entries: Entry[]): void {
  for (const [key, text] of entries) texts.set(key, text)
  for (const [key] of entries) changes.emit(key)
}

/** A value that can't be read counts as none, and goes. */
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

/** What is written at one moment reaches the disk and other windows as one, so that nobody finds half a session there. */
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
  // Reads what is in memory at that moment, so that a second attempt can't undo a later change.
  return inStore('readwrite', (store) => {
    for (const key of keys) {
      const text = texts.get(key)
      if (text === undefined) store.delete(key)
      else store.put(text, key)
    }
  })
}

/** Phones drop the connection while the app is in the background, so a failed attempt is made once more on a new one. */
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
    console.warn('Stored values are out of reach', error)
    within(patience.last, answer).catch(tellFailure)
    return false
  }
}

async function within(time: number, answer: Promise<void>): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const tooLong = new Promise<never>((_, reject) => (timer = setTimeout(() => reject(new Error('No answer')), time)))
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
    transaction.onabort = transaction.onerror = () => reject(transaction.error ?? new Error('Storage failed'))
    work(transaction.objectStore(database.store))
    // Or what is written while the app is being closed would go with it.
    transaction.commit()
  })
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(database.name, database.version)
    request.onupgradeneeded = () => request.result.createObjectStore(database.store)
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error ?? new Error('Storage is not available'))
  })
}
