import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { storageKey } from '@/config'
import { get, set } from '@/platform/storage'
import type { Yuan } from '@/utils/money'
import { followSession, useUserStore } from './user'

/** A line of the cart or of the checkout: one variant of some goods, with its quantity. */
export interface CartLine {
  /** The id of the variant, or of the goods if they have no variants. */
  key: string
  img: string
  price: Yuan
  originalPrice?: Yuan
  /** The specs of the variant, as text. */
  sku: string
  name: string
  shopId?: string
  productId: string
  productSkuId: string
  postage?: Yuan
  noPostage?: Yuan | null
  customs?: Yuan
  quantity: number
  /** True if the user has picked the line for the checkout. Not stored. */
  check?: boolean
  /** The user who has added the goods. Undefined if it was a guest. */
  userId?: string
}

export type NewLine = Omit<CartLine, 'check' | 'userId'>

const isSame = (key: string) => (line: CartLine) => line.key === key

/** The shopping cart. It is stored on the phone, not on the server. */
export const useCartStore = defineStore('cart', () => {
  const user = useUserStore()
  const carts = shallowRef<readonly CartLine[]>([])
  /** The goods that the next checkout orders. */
  const tempOrder = shallowRef<readonly NewLine[]>([])

  /** Loads the stored cart. This must happen before the first change, which would otherwise overwrite the stored cart. */
  function initCart() {
    const isPicked = ({ key }: CartLine) => carts.value.some((line) => line.check && isSame(key)(line))
    carts.value = get<CartLine[]>(storageKey.cart)?.map((line) => ({ ...line, check: isPicked(line) })) ?? carts.value
  }
  /** Stores the cart without `check`: JSON leaves out undefined fields. */
  const saveCart = () => set(storageKey.cart, carts.value.map((line) => ({ ...line, check: undefined })))

  const updateCarts = (lines: readonly CartLine[]) => (carts.value = lines)
  const changeOrder = (lines: readonly NewLine[]) => (tempOrder.value = lines)

  /** Changes the given fields of the line with this key. */
  function mixCart(part: Partial<CartLine> & Pick<CartLine, 'key'>) {
    const isMeant = isSame(part.key)
    carts.value = carts.value.map((line) => (isMeant(line) ? { ...line, ...part } : line))
    return saveCart()
  }

  /** Adds goods. If the cart already contains the variant, increases the quantity instead. */
  function addCart(line: NewLine) {
    const known = carts.value.find(isSame(line.key))
    if (known) return mixCart({ ...line, quantity: known.quantity + line.quantity })
    carts.value = [{ ...line, check: false, userId: user.userId || undefined }, ...carts.value]
    return saveCart()
  }

  const increase = ({ key, quantity }: CartLine) => mixCart({ key, quantity: quantity + 1 })
  const decrease = ({ key, quantity }: CartLine) => mixCart({ key, quantity: Math.max(1, quantity - 1) })
  function remove({ key }: Pick<CartLine, 'key'>) {
    carts.value = carts.value.filter((line) => !isSame(key)(line))
    return saveCart()
  }

  // At a login, moves the goods of other users out of the cart, and the user's own stored goods back into the cart. Goods that a guest has
  // added stay.
  followSession((userId) => {
    initCart()
    const isOwn = (line: CartLine) => (line.userId ?? userId) === userId
    const waiting = get<CartLine[]>(storageKey.waitingCart) ?? []
    const others = carts.value.filter((line) => !isOwn(line))
    const back = waiting.filter(isOwn)
    if (!others.length && !back.length) return
    void set(storageKey.waitingCart, [...waiting.filter((line) => !isOwn(line)), ...others])
    carts.value = carts.value.filter(isOwn)
    for (const line of back.reverse()) void addCart(line)
    void saveCart()
  })

  followSession(() => () => changeOrder([]))

  return { carts, tempOrder, initCart, saveCart, updateCarts, changeOrder, mixCart, addCart, increase, decrease, remove }
})
