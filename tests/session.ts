import type { Page } from '@playwright/test'
import { logIn, type Backend, type Person } from '../server/testing.ts'

/** Starts the app as one of the world's people: puts a fresh session where the app keeps it. */
export async function startLoggedIn(page: Page, backend: Pick<Backend, 'address' | 'smsCode'>, mobile = '13800000001'): Promise<Person> {
  const person = await logIn(backend, mobile)
  // An empty page in its place: the app itself starts once, with the session.
  await page.route(`${backend.address}/`, (route) => route.fulfill({ contentType: 'text/html', body: '' }), { times: 1 })
  await page.goto(backend.address)
  await page.evaluate(
    ({ token, userInfo }) =>
      new Promise((resolve) => {
        const opening = indexedDB.open('lumeko', 1)
        opening.onupgradeneeded = () => opening.result.createObjectStore('values')
        opening.onsuccess = () => {
          const transaction = opening.result.transaction('values', 'readwrite')
          transaction.objectStore('values').put(JSON.stringify(token), 'token')
          transaction.objectStore('values').put(JSON.stringify(userInfo), 'sessionUserInfo')
          transaction.oncomplete = resolve
        }
      }),
    { token: person.token, userInfo: person.userInfo },
  )
  await page.reload()
  // An address that is opened before the first page stands would take its place.
  await page.locator('.page').first().waitFor()
  return person
}
