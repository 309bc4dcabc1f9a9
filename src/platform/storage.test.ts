import { IDBFactory } from 'fake-indexeddb'
import { beforeEach, expect, test, vi } from 'vitest'
import { database } from './database'

/** The real `setTimeout`. In these tests, the timers of the app run twenty times faster, because the app waits several seconds for a broken disk. */
const { setTimeout: plainTimeout } = globalThis
beforeEach(() => {
  vi.stubGlobal('setTimeout', (run: () => void, time: number) => plainTimeout(run, time / 20))
  vi.stubGlobal('indexedDB', new IDBFactory())
  vi.spyOn(console, 'warn').mockReturnValue()
})

/** Starts the app with an empty memory. The values on disk are kept. */
async function start() {
  vi.resetModules()
  const storage = await import('./storage')
  await storage.load()
  return storage
}

const settled = () => new Promise((resolve) => plainTimeout(resolve, 20))

test('a damaged value is deleted, and the others are kept', async () => {
  const storage = await start()
  await Promise.all([storage.set('token', 'A'), storage.set('cart', [1])])
  await new Promise((resolve) => {
    indexedDB.open(database.name).onsuccess = ({ target }) => {
      const transaction = (target as IDBOpenDBRequest).result.transaction(database.store, 'readwrite')
      transaction.objectStore(database.store).put('{"half', 'token')
      transaction.oncomplete = resolve
    }
  })
  for (const { get } of [await start(), await start()]) {
    expect(get('token')).toBeUndefined()
    expect(get('cart')).toEqual([1])
  }
})

const full = () => {
  throw new DOMException('The disk is full', 'QuotaExceededError')
}
test.each([
  ['is full', () => vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(full)],
  ['does not exist', () => vi.stubGlobal('indexedDB', undefined)],
  ['never responds', () => vi.spyOn(indexedDB, 'open').mockReturnValue({} as IDBOpenDBRequest)],
])('if the storage %s, the app starts, keeps values in memory and reports the failure', async (_, breakIt) => {
  vi.stubGlobal('IDBObjectStore', (await import('fake-indexeddb')).IDBObjectStore)
  breakIt()
  const { set, get, firstFailure } = await start()
  expect(await set('token', 'A')).toBe(false)
  expect(get('token')).toBe('A')
  await firstFailure
})

test('values that the disk returns late are used, but do not replace newer ones', async () => {
  const before = await start()
  await Promise.all([before.set('token', 'A'), before.set('cart', [1]), before.set('draft', 'old')])
  const { open } = indexedDB
  vi.spyOn(indexedDB, 'open').mockImplementation((...what) => {
    const request = open.apply(indexedDB, what)
    return Object.create(request, { onsuccess: { set: (react: () => void) => (request.onsuccess = () => setTimeout(react, 4000)) } }) as IDBOpenDBRequest
  })
  const { get, set, remove, onChange, firstFailure } = await start()
  expect(get('token')).toBeUndefined()
  const failed = vi.fn()
  void firstFailure.then(failed)
  const changes: unknown[] = []
  onChange('token', () => changes.push(get('token')))
  void set('cart', [2])
  void remove('draft')
  await vi.waitFor(() => expect(changes).toEqual(['A']))
  expect(get('cart')).toEqual([2])
  expect(get('draft')).toBeUndefined()
  expect(failed).not.toHaveBeenCalled()
})

test('values that were written together also reach another window together', async () => {
  const [here, there] = [await start(), await start()]
  const seen: unknown[] = []
  const stop = there.onChange('token', () => seen.push([there.get('token'), there.get('user')]))
  await Promise.all([here.set('token', 'A'), here.set('user', { name: 'Amy' })])
  await settled()
  await Promise.all([here.remove('token'), here.remove('user')])
  await settled()
  stop()
  await here.set('token', 'B')
  await settled()
  expect(seen).toEqual([['A', { name: 'Amy' }], [undefined, undefined]])
  expect(there.get('token')).toBe('B')
})
