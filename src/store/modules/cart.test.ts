import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { UserInfo } from '@/api/user'
import { storageKey } from '@/config'
import { get } from '@/platform/storage'
import { useCartStore, type CartLine, type NewLine } from './cart'
import { useUserStore } from './user'

beforeEach(() => setActivePinia(createPinia()))

const line = (key: string, quantity: number, price = 10): NewLine => ({ key, quantity, price, img: '', sku: '', name: key, productId: key, productSkuId: '' })

it('puts new goods first, merges equal goods, and survives a restart', async () => {
  const cart = useCartStore()
  await cart.addCart(line('food', 1))
  await cart.addCart(line('bowl', 1))
  await cart.mixCart({ key: 'food', check: true })
  await cart.addCart(line('food', 2, 12))
  const [, food] = cart.carts
  expect(cart.carts.map(({ key }) => key)).toEqual(['bowl', 'food'])
  expect(food).toMatchObject({ quantity: 3, price: 12, check: true })

  await cart.decrease(cart.carts[0] as CartLine)
  expect(cart.carts[0]).toMatchObject({ quantity: 1 })
  expect(get<CartLine[]>(storageKey.cart)?.some((kept) => 'check' in kept)).toBe(false)

  setActivePinia(createPinia())
  const restarted = useCartStore()
  restarted.initCart()
  expect(restarted.carts.map(({ key, quantity, check }) => [key, quantity, check])).toEqual([
    ['bowl', 1, false],
    ['food', 3, false],
  ])
  await restarted.remove({ key: 'food' })
  expect(get<CartLine[]>(storageKey.cart)).toHaveLength(1)
})

it('each user gets their own cart back, even if others use the phone meanwhile', async () => {
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  const [cart, user] = [useCartStore(), useUserStore()]
  const logIn = (userId: string) => user.login({ token: userId, userInfo: { userId } as UserInfo })
  const goods = () => cart.carts.map(({ key, quantity }) => `${quantity} ${key}`)
  cart.updateCarts([])
  await cart.saveCart()

  await logIn('amy')
  await cart.addCart(line('food', 2))
  await user.logout()
  expect(goods()).toEqual(['2 food'])
  await cart.addCart(line('bowl', 1))
  await logIn('bob')
  expect(goods(), 'goods that a guest has added belong to the user who logs in').toEqual(['1 bowl'])
  await cart.addCart(line('food', 1))
  await logIn('amy')
  expect(goods()).toEqual(['2 food', '1 bowl'])
})
