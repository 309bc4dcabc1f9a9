import type { Page } from '@playwright/test'
import { logIn, type Backend, type Person } from '../server/testing.ts'
import { storageKey } from '../src/config.ts'
import { database } from '../src/platform/database.ts'

/** Starts the app as one of the world's people: puts a fresh session where the app keeps it. */
export async function startLoggedIn(page: Page, backend: Pick<Backend, 'address' | 'smsCode'>, mobile = '13800000001'): Promise<Person> {
  const person = await logIn(backend, mobile)
  // An empty page in its place: the app itself starts once, with the session.
  await page.route(`${backend.address}/`, (route) => route.fulfill({ contentType: 'text/html', body: '' }), { times: 1 })
  await page.goto(backend.address)
  await page.evaluate(
    ({ name, version, store, values }) =>
      new Promise((resolve) => {
        const opening = indexedDB.open(name, version)
        opening.onupgradeneeded = () => opening.result.createObjectStore(store)
        opening.onsuccess = () => {
          const transaction = opening.result.transaction(store, 'readwrite')
          for (const [key, value] of Object.entries(values)) transaction.objectStore(store).put(JSON.stringify(value), key)
          transaction.oncomplete = resolve
        }
      }),
    { ...database, values: { [storageKey.token]: person.token, [storageKey.sessionUserInfo]: person.userInfo } },
  )
  await page.reload()
  // An address that is opened before the first page stands would take its place.
  await page.locator('.page').first().waitFor()
  return person
}

/** All that the phone has written down: what the app has only in memory goes with it. */
export const storedText = (page: Page) =>
  page.evaluate(
    ({ name, store }) =>
      new Promise<string>((resolve) => {
        const opening = indexedDB.open(name)
        opening.onsuccess = () => {
          const values = opening.result.transaction(store).objectStore(store).getAll()
          values.onsuccess = () => resolve(values.result.join())
          opening.result.close()
        }
      }),
    database,
  )
