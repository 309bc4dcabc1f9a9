// @vitest-environment node
import { readdirSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import Database from 'libsql'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { gathered } from './gathered.ts'
import { afterSave, change, closeTables, openTables, table } from './tables.ts'
import { storedRecords } from './testBackend.ts'
import { newFolder } from './testing.ts'

interface Cat {
  id: string
  home: string
}

const cats = table<Cat>('cat', (cat) => cat.id)
const dogs = table<Cat>('dog', (dog) => dog.id)
const namesOf = (cat: Cat) => [cat.home, cat.id]
const catsNamed = gathered(cats, namesOf)
const folder = newFolder()

const put = (id: string, home = 'here') => cats.put({ id, home })
const inMemory = () => ({ cat: [...cats.all()], dog: [...dogs.all()] })

function inFile() {
  const rows: ReturnType<typeof inMemory> = { cat: [], dog: [] }
  for (const [key, text] of storedRecords(folder)) {
    const [name] = JSON.parse(key) as ['cat' | 'dog']
    rows[name].push(JSON.parse(text) as Cat)
  }
  return rows
}

beforeAll(() => openTables(folder))
afterAll(() => {
  closeTables()
  rmSync(folder, { recursive: true })
})
beforeEach(() =>
  change(() => {
    for (const { id } of cats.all()) cats.remove(id)
    for (const id of ['a', 'b', 'c', 'd']) put(id)
    dogs.put({ id: 'a', home: 'here' })
  }),
)

function expectGroups() {
  for (const name of ['here', 'there', 'a', 'e']) expect(catsNamed(name)).toEqual(cats.all().filter((cat) => namesOf(cat).includes(name)))
}

const changes: [string, () => void][] = [
  ['new rows', () => (put('e'), put('f', 'there'))],
  ['replaced rows', () => (put('b', 'there'), put('d', 'there'), put('b', 'here'))],
  ['removed rows', () => (cats.remove('a'), cats.remove('c'), cats.remove('nobody'))],
  ['a row that is removed and added again', () => (cats.remove('b'), put('b', 'there'))],
  ['many different changes with reads in between', () => {
    put('e')
    cats.remove('a')
    expectGroups()
    put('a', 'there')
    put('c', 'there')
    cats.remove('e')
    cats.remove('a')
    put('e')
    dogs.remove('a')
    expectGroups()
  }],
]

test.each(changes)('memory and file contain the same rows after %s', (_kind, makeChange) => {
  const before = inMemory()
  const refused = () => change(() => {
    makeChange()
    cats.remove('d')
    throw new Error('no')
  })
  expect(refused).toThrow('no')
  expect(inMemory()).toEqual(before)
  expectGroups()
  expect(inFile()).toEqual(before)

  // Later changes work as if the refused change had never been made.
  change(() => put('g'))
  expect(refused).toThrow('no')
  change(makeChange)
  const after = inMemory()
  expect(after).not.toEqual(before)
  expectGroups()
  expect(inFile()).toEqual(after)
  expect(refused).toThrow('no')
  expect(inMemory()).toEqual(after)
})

test('a failed commit changes neither memory nor file', () => {
  const before = inMemory()
  const execute = Database.prototype.exec
  vi.spyOn(Database.prototype, 'exec').mockImplementation(function (this: Database.Database, sql) {
    if (sql === 'commit') throw new Error('The disk is full')
    return execute.call(this, sql)
  })
  const heard = vi.fn()
  expect(() => change(() => {
    afterSave(heard)
    cats.remove('a')
    put('e')
  })).toThrow('The disk is full')
  expect(inMemory()).toEqual(before)
  expect(inFile()).toEqual(before)
  expect(heard).not.toHaveBeenCalled()
})

test('callbacks run after the change is saved, and their errors do not undo it', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const heard: string[] = []
  change(() => {
    afterSave(() => Promise.reject(new Error('offline')))
    afterSave(() => {
      heard.push(`${inFile().cat.length} cats`)
      throw new Error('offline')
    })
    afterSave(() => change(() => heard.push(put('f').id)))
    put('e')
    heard.push('answered')
  })
  expect(() => change(() => {
    afterSave(() => heard.push('refused'))
    throw new Error('no')
  })).toThrow('no')
  await new Promise(setImmediate)
  expect(heard).toEqual(['answered', '5 cats', 'f'])
  expect(log).toHaveBeenCalledTimes(2)
})

test('rows can be changed only inside a transaction', () => {
  expect(() => Object.assign(cats.all()[0] ?? {}, { home: 'there' })).toThrow('read only')
  expect(() => put('e')).toThrow('outside a transaction')
  expect(() => change(() => change(() => put('e')))).toThrow('inside another')
  expect(cats.get('e')).toBeUndefined()
})

test('other accounts on the computer cannot read the data files', () => {
  const files = readdirSync(folder)
  expect(files).toContain('world.db-wal')
  expect(files.filter((name) => statSync(join(folder, name)).mode & 0o077)).toEqual([])
})
