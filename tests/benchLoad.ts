import { join } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import Database from 'libsql'
import type { FeedCard } from '../src/api/dynamic.ts'
import { clear, logIn, newFolder, startBackend, type Backend, type Path } from '../server/testing.ts'
import { median } from './benchTools.ts'

const copies = 10
const userCount = 40

/**
 * Returns the median time of an API request, in milliseconds, while 40 users read and like posts at the same time. The backend has ten
 * times as much data as usual.
 */
export async function callUnderLoad(): Promise<number> {
  const folder = newFolder()
  let backend: Backend | undefined
  try {
    await (await startBackend(folder)).stop()
    enlarge(join(folder, 'world.db'))
    const server = (backend = await startBackend(folder))
    const phones = Array.from({ length: userCount }, (_, place) => String(13800000001 + place))
    return median((await Promise.all(phones.map((phone) => useApp(server, phone)))).flat())
  } finally {
    await clear(folder, backend)
  }
}

/** Each copy of the data is this much older than the previous copy, in seconds. */
const age = 1000 * 24 * 3600

/** Adds copies of all records, with other ids and earlier times. The oldest copies come first, because many lists rely on this order. */
function enlarge(file: string): void {
  const database = new Database(file)
  const records = database.prepare('select key, text from record order by rowid').raw().all() as [string, string][]
  // The database driver closes the file with a delay. With this journal mode, the server can open the file before that.
  database.exec('pragma journal_mode = delete; delete from record')
  const put = database.prepare('insert or replace into record values (?, ?)')
  const again = (text: string, copy: number) => {
    if (!copy) return text
    const named = text.replace(/(?<=[" ])(\d{5}|\d{16}|[\da-f]{32})(?=[" ])/g, `$&x${copy}`)
    // Timestamps have 10 digits (seconds) or 13 (milliseconds).
    return named.replace(/(?<=":)1\d{9}(\d{3})?(?=[,}])/g, (time, thousandths) => String(Number(time) - copy * age * (thousandths ? 1000 : 1)))
  }
  database.transaction(() => {
    for (let copy = copies - 1; copy >= 0; copy--) for (const [key, text] of records) put.run(again(key, copy), again(text, copy))
  })()
  database.close()
}

/** Sends the same requests as a user who reads and likes posts. Returns the time of each request in milliseconds. */
async function useApp(server: Backend, phone: string): Promise<number[]> {
  const { call } = await logIn(server, phone)
  const waits: number[] = []
  async function ask<Data>(path: Path, fields: object): Promise<Data> {
    await pause(100 + Math.random() * 100)
    const start = performance.now()
    const data = await call<Data>(path, fields)
    waits.push(performance.now() - start)
    return data
  }
  for (let pageNo = 1; pageNo <= 10; pageNo++) {
    const cards = (await ask<string[]>('/dynamicInfo/cardList', { pageNo })).map((text) => JSON.parse(text) as FeedCard)
    const businessId = cards.flatMap((card) => (card.group === 'dynamic' ? card.dynamicId : []))[0]
    await ask('/praiseLog/add', { businessType: 1, businessId, operationType: 1 })
    await ask('/commentInfo/list', { businessType: 1, businessId })
    await ask('/praiseLog/add', { businessType: 1, businessId, operationType: 0 })
  }
  return waits
}
