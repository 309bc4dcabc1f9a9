import type { Page } from '@playwright/test'
import { logIn, type Backend, type Person } from '../server/testing.ts'

/** Starts the app as one of the world's people: puts a fresh session where the app keeps it. */
export async function startLoggedIn(page: Page, backend: Pick<Backend, 'address' | 'smsCode'>, mobile = '13800000001'): Promise<Person> {
  const person = await logIn(backend, mobile)
  await page.goto(backend.address)
  await page.evaluate(
    ({ token, userInfo }) =>
      new Promise((resolve) => {
        indexedDB.open('lumeko').onsuccess = ({ target }) => {
          const transaction = (target as IDBOpenDBRequest).result.transaction('values', 'readwrite')
          transaction.objectStore('values').put(JSON.stringify(token), 'token')
          transaction.objectStore('values').put(JSON.stringify(userInfo), 'sessionUserInfo')
          transaction.oncomplete = resolve
        }
      }),
    { token: person.token, userInfo: person.userInfo },
  )
  await page.reload()
  return person
}
