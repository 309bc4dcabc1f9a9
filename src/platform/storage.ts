/**
 * The phone's key-value storage. `load` runs once before the app starts; from then on reading needs no waiting. A
 * value is kept as JSON text, so that what a reader gets is its own copy. A write is safe on disk when its promise
 * resolves; it rejects when the disk is full, and the value then lasts until the app closes.
 */
const databaseName = 'lumeko'
const storeName = 'values'

const texts = new Map<string, string>()
let connection: Promise<IDBDatabase> | undefined
const otherTabs = 'BroadcastChannel' in globalThis ? new BroadcastChannel('lumeko-storage') : undefined

export async function load(): Promise<void> {
  try {
    await inStore('readonly', (store) => {
      const cursor = store.openCursor()
      cursor.onsuccess = () => {
        if (!cursor.result) return
        texts.set(cursor.result.key as string, cursor.result.value as string)
        cursor.result.continue()
      }
    })
  } catch (error) {
    console.warn('Stored values could not be read, the app starts without them', error)
  }
  otherTabs?.addEventListener('message', ({ data }: MessageEvent<{ key: string; text?: string }>) => {
    if (data.text === undefined) texts.delete(data.key)
    else texts.set(data.key, data.text)
  })
}

export function read<Value>(key: string): Value | undefined {
  const text = texts.get(key)
  return text === undefined ? undefined : (JSON.parse(text) as Value)
}

export function write(key: string, value: unknown): Promise<void> {
  if (value === undefined) return erase(key)
  const text = JSON.stringify(value)
  texts.set(key, text)
  otherTabs?.postMessage({ key, text })
  return keep(key)
}

export function erase(key: string): Promise<void> {
  texts.delete(key)
  otherTabs?.postMessage({ key })
  return keep(key)
}

/** Brings the disk to what is in memory by then: a change that had to be tried twice can't undo a later one. */
function keep(key: string): Promise<void> {
  return inStore('readwrite', (store) => {
    const text = texts.get(key)
    if (text === undefined) store.delete(key)
    else store.put(text, key)
  })
}

/** Phones drop the connection while the app is in the background, so a failed attempt is made once more on a new one. */
async function inStore(mode: IDBTransactionMode, work: (store: IDBObjectStore) => void): Promise<void> {
  try {
    await attempt(mode, work)
  } catch {
    connection = undefined
    await attempt(mode, work)
  }
}

async function attempt(mode: IDBTransactionMode, work: (store: IDBObjectStore) => void): Promise<void> {
  const database = await (connection ??= open())
  await new Promise<void>((resolve, reject) => {
    const transaction = database.transaction(storeName, mode)
    transaction.oncomplete = () => resolve()
    transaction.onabort = transaction.onerror = () => reject(transaction.error ?? new Error('Storage failed'))
    work(transaction.objectStore(storeName))
  })
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(databaseName, 1)
    request.onupgradeneeded = () => request.result.createObjectStore(storeName)
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error ?? new Error('Storage is not available'))
  })
}
