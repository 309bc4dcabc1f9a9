import { createHash } from 'node:crypto'
import type { Page } from '@playwright/test'
import { sign as salt } from '../src/config'

/**
 * The paths of requests for records that have no page of their own in the app. The app doesn't need the ids of these records, so a server may
 * leave them out.
 */
const withoutIds = /\/(canUpdateLog|couponReceive|giftSendLog|petFeedLog|productComment|userSpreadLog)\//
/** The number of rows that the simulated server returns if a request doesn't set `pageSize`. */
const pageSize = 15

/**
 * Simulates a server that sends the same data in another format. Numbers become texts, and texts that are whole numbers become numbers,
 * unless they are too large for an exact number. Empty fields, counts of 0 and unnecessary ids are left out.
 */
export async function changeFormats(page: Page): Promise<void> {
  await page.route('**/api/{main,mall,im}/**', async (route) => {
    const request = route.request()
    const headers = request.headers()
    const fields = request.method() === 'POST' ? (request.postDataJSON() as object) : undefined
    const isOpen = fields && 'pageNo' in fields && !('pageSize' in fields)
    const postData = isOpen ? JSON.stringify({ ...fields, pageSize }) : (request.postData() ?? undefined)
    if (isOpen) headers.sign = createHash('md5').update(postData + salt + headers['req-time']).digest('hex')
    const response = await route.fetch({ headers, postData })
    const { data, ...envelope } = (await response.json()) as { data: unknown }
    await route.fulfill({ response, json: { ...envelope, data: changeFormat(data, withoutIds.test(request.url())) } })
  })
  await page.routeWebSocket(/\?token=/, (phone) => {
    phone.connectToServer().onMessage((text) => phone.send(JSON.stringify(changeFormat(JSON.parse(String(text))))))
  })
}

function changeFormat(value: unknown, hasNoIds = false): unknown {
  if (Array.isArray(value)) return value.map((row) => changeFormat(row, hasNoIds))
  if (typeof value === 'number') return String(value)
  if (typeof value === 'string') {
    // Some texts are JSON and contain other records. The fields of these records are changed, too.
    if (/^(\{"|\[\{)/.test(value)) return JSON.stringify(changeFormat(JSON.parse(value)))
    return String(Number.parseInt(value)) === value && Number.isSafeInteger(Number(value)) ? Number(value) : value
  }
  if (typeof value !== 'object' || !value) return value
  const isMissing = (name: string, field: unknown) => field === '' || field === null || (field === 0 && name.endsWith('Count')) || (hasNoIds && name === 'id')
  const fields = Object.entries(value).filter(([name, field]) => !isMissing(name, field))
  return Object.fromEntries(fields.map(([name, field]) => [name, changeFormat(field, hasNoIds)]))
}
