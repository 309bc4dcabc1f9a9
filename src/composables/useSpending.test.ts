import 'fake-indexeddb/auto'
import { expect, it, vi } from 'vitest'
import { storageKey } from '@/config'
import { remove, set } from '@/platform/storage'
import { useSpending } from './useSpending'

const user = { userId: 'cleo' }
vi.mock('@/store/modules/user', () => ({ useUserStore: () => user }))

const isOpen = '上一笔可能已经成功，请先查看记录'

const lost = () => new TypeError('Failed to fetch')

/**
 * How a payment ends in a test. "unheard": the server books the payment, but the response gets lost. "cut off": the phone then also stays
 * offline. "unreached": the payment never arrives at the server.
 */
type Fate = 'answered' | 'unheard' | 'cut off' | 'unreached'

function open(balance: number) {
  const server = { balance, sent: 0, isOnline: true, fate: 'answered' as Fate, meanwhile: () => {} }
  let known: number | undefined
  const openPage = () => {
    const spend = useSpending({
      name: 'cans',
      balance: () => known,
      setBalance: (left) => (known = left),
      read: () => (server.isOnline ? Promise.resolve((known = server.balance)) : Promise.reject(lost())),
    })
    return (cost: number, to = 'Amy') => {
      const send = () => {
        server.sent += 1
        server.meanwhile()
        if (server.fate !== 'unreached') server.balance -= cost
        server.isOnline = server.fate !== 'cut off'
        return server.fate === 'answered' ? Promise.resolve('paid') : Promise.reject(lost())
      }
      return spend(cost, send, { to, cost })
    }
  }
  return { server, pay: openPage(), openPage }
}

it('does not repeat a payment that was booked although its response got lost', async () => {
  const { server, pay } = open(100)
  expect(await pay(10)).toBe('paid')
  server.fate = 'unheard'
  expect(await pay(10)).toBeUndefined()
  server.fate = 'cut off'
  await expect(pay(20)).rejects.toThrow(isOpen)
  await expect(pay(20)).rejects.toThrow(isOpen)
  server.isOnline = true
  expect(await pay(20)).toBeUndefined()
  expect(server).toMatchObject({ balance: 60, sent: 3 })
})

it('sends a payment again if it never reached the server', async () => {
  const { server, pay } = open(100)
  server.fate = 'unreached'
  await expect(pay(20)).rejects.toThrow('Failed to fetch')
  server.fate = 'answered'
  expect(await pay(20)).toBe('paid')
  expect(server).toMatchObject({ balance: 80, sent: 2 })
})

it('warns about a payment whose result is unknown before it sends a different payment', async () => {
  const { server, pay, openPage } = open(200)
  const others: [told: string, other: () => Promise<unknown>][] = [
    ['another amount', () => pay(50)],
    ['another receiver', () => pay(30, 'Ben')],
    ['another page', () => payLater(30)],
    ['a balance that has changed', () => pay(30)],
  ]
  const payLater = openPage()
  for (const [told, other] of others) {
    server.fate = 'cut off'
    await expect(pay(30), told).rejects.toThrow()
    Object.assign(server, { isOnline: true, fate: 'answered', sent: 0 })
    if (told === 'a balance that has changed') server.balance += 5
    await expect(other(), told).rejects.toThrow(isOpen)
    expect(server.sent, told).toBe(0)
  }
  expect(await payLater(50)).toBe('paid')
  expect(server.balance).toBe(200 - 4 * 30 + 5 - 50)
})

it('is not confused by other changes of the balance, for example on another phone', async () => {
  const { server, pay } = open(100)
  expect(await pay(10)).toBe('paid')
  server.balance += 20
  server.fate = 'unheard'
  expect(await pay(20), 'the same amount was received elsewhere').toBeUndefined()
  server.balance -= 20
  server.fate = 'unreached'
  await expect(pay(20), 'the same amount was spent elsewhere').rejects.toThrow('Failed to fetch')
  expect(server).toMatchObject({ balance: 70, sent: 3 })
})

it('reports a failure only if the payment was certainly not booked', async () => {
  const { server, pay } = open(100)
  server.isOnline = false
  await expect(pay(20), 'the payment was never sent').rejects.toThrow('Failed to fetch')
  Object.assign(server, { isOnline: true, fate: 'unheard' })
  await expect(pay(0), 'a free item does not change the balance').rejects.toThrow(isOpen)
  expect(server).toMatchObject({ balance: 100, sent: 1 })
})

it('remembers a payment whose result is unknown only for the user who made it', async () => {
  const { server, pay, openPage } = open(100)
  server.fate = 'cut off'
  await expect(pay(20)).rejects.toThrow(isOpen)
  Object.assign(server, { isOnline: true, fate: 'answered' })
  user.userId = 'dan'
  expect(await openPage()(20)).toBe('paid')
  user.userId = 'cleo'
  await expect(openPage()(20)).rejects.toThrow(isOpen)

  server.fate = 'unheard'
  const isSilent = expect(pay(20)).rejects.toMatchObject({ retCode: '12580' })
  await Promise.all([isSilent, set(storageKey.token, 'of the next session')])
  server.fate = 'answered'
  await expect(openPage()(20)).rejects.toThrow(isOpen)
  expect(server).toMatchObject({ balance: 40, sent: 3 })
})

it('remembers a payment whose result is unknown, even if another window has forgotten it meanwhile', async () => {
  const { server, pay } = open(100)
  Object.assign(server, { fate: 'cut off', meanwhile: () => remove(`${storageKey.doubt}${user.userId}_cans`) })
  await expect(pay(20)).rejects.toThrow(isOpen)
  server.isOnline = true
  expect(await pay(20)).toBeUndefined()
  expect(server).toMatchObject({ balance: 80, sent: 1 })
})

it('accepts one payment at a time', async () => {
  const { server, pay, openPage } = open(100)
  const [first, second] = await Promise.allSettled([pay(10), openPage()(10)])
  expect([first.status, second.status]).toEqual(['fulfilled', 'rejected'])
  expect(server.sent).toBe(1)
})
