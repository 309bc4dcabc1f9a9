import type { Page } from '@playwright/test'
import { logIn, type Backend, type Person } from '../server/testing.ts'
import { storageKey } from '../src/config.ts'
import { database } from '../src/platform/database.ts'

/** Starts the app with a logged-in user, by writing a new session into the app's storage. */
export async function startLoggedIn(page: Page, backend: Pick<Backend, 'address' | 'smsCode'>, mobile = '13800000001'): Promise<Person> {
  const person = await logIn(backend, mobile)
  // Loads an empty page instead of the app, so that the app only starts after the session is stored.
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
  // Waits for the app's first page. Otherwise, the next page could replace the first page instead of covering it.
  await page.locator('.page').first().waitFor()
  return person
}

/** Returns all values in the app's storage, as one text. */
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
