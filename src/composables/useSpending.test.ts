import { expect, it } from 'vitest'
import { useSpending } from './useSpending'

const lost = () => new TypeError('Failed to fetch')

/** A server that books what it is asked for, and whose answers get lost where the test says so. */
function open(balance: number) {
  const server = { balance, sent: 0, answers: true, isReached: true }
  let known: number | undefined
  const openPage = () => {
    const spend = useSpending({
      balance: () => known,
      setBalance: (left) => (known = left),
      read: () => (server.answers ? Promise.resolve((known = server.balance)) : Promise.reject(lost())),
    })
    return (cost: number) =>
      spend(cost, () => {
        server.sent += 1
        if (server.isReached) server.balance -= cost
        return server.answers && server.isReached ? Promise.resolve('paid') : Promise.reject(lost())
      })
  }
  return { server, pay: openPage(), openPage }
}

it('sends nothing again that was booked without an answer', async () => {
  const { server, pay } = open(100)
  expect(await pay(10)).toBe('paid')
  server.answers = false
  await expect(pay(20)).rejects.toThrow()
  await expect(pay(20)).rejects.toThrow()
  server.answers = true
  expect(await pay(20)).toBeUndefined()
  expect(server).toMatchObject({ balance: 70, sent: 2 })
})

it('sends again what never arrived, and what was refused', async () => {
  const { server, pay } = open(100)
  server.isReached = false
  await expect(pay(20)).rejects.toThrow()
  server.isReached = true
  expect(await pay(20)).toBe('paid')
  expect(server).toMatchObject({ balance: 80, sent: 2 })
})

it('says so where another page, or a balance that moved by itself, leaves open whether it was booked', async () => {
  const { server, pay, openPage } = open(100)
  expect(await pay(10)).toBe('paid')
  server.answers = false
  await expect(pay(20)).rejects.toThrow()
  server.answers = true
  const payLater = openPage()
  await expect(payLater(20)).rejects.toThrow('可能已经成功')
  expect(server).toMatchObject({ balance: 70, sent: 2 })

  server.answers = false
  await expect(payLater(20)).rejects.toThrow()
  Object.assign(server, { answers: true, balance: server.balance + 5 })
  await expect(payLater(20)).rejects.toThrow('可能已经成功')
  expect(server).toMatchObject({ balance: 55, sent: 3 })
  expect(await payLater(20)).toBe('paid')
})

it('takes one thing at a time', async () => {
  const { server, pay, openPage } = open(100)
  const [first, second] = await Promise.allSettled([pay(10), openPage()(10)])
  expect([first.status, second.status, server.sent]).toEqual(['fulfilled', 'rejected', 1])
})
