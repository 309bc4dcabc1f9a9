import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { storageKey } from '@/config'
import { get, set } from '@/platform/storage'
import type { Yuan } from '@/utils/money'
import { followSession, useUserStore } from './user'

/** One kind of goods in the cart, and of what is handed on to be ordered. */
export interface CartLine {
  /** Of the combination of specs, or of goods without specs: there is one line for each. */
  key: string
  img: string
  price: Yuan
  originalPrice?: Yuan
  /** The picked spec values. */
  sku: string
  name: string
  shopId?: string
  productId: string
  productSkuId: string
  postage?: Yuan
  noPostage?: Yuan | null
  customs?: Yuan
  quantity: number
  /** Picked to be ordered; forgotten with the app. */
  check?: boolean
  /** Who has put it there; a guest leaves it open. */
  userId?: string
}

export type NewLine = Omit<CartLine, 'check' | 'userId'>

const isSame = (key: string) => (line: CartLine) => line.key === key

/** The cart lives on the phone; no server knows of it. */
export const useCartStore = defineStore('cart', () => {
  const user = useUserStore()
  const carts = shallowRef<readonly CartLine[]>([])
  /** What the next checkout is about. */
  const tempOrder = shallowRef<readonly NewLine[]>([])

  /** Runs before anything is changed, since each change saves all lines, and again when another window has changed them. */
  function initCart() {
    const isPicked = ({ key }: CartLine) => carts.value.some((line) => line.check && isSame(key)(line))
    carts.value = get<CartLine[]>(storageKey.cart)?.map((line) => ({ ...line, check: isPicked(line) })) ?? carts.value
  }
  /** JSON leaves out what is undefined. */
  const saveCart = () => set(storageKey.cart, carts.value.map((line) => ({ ...line, check: undefined })))

  const updateCarts = (lines: readonly CartLine[]) => (carts.value = lines)
  const changeOrder = (lines: readonly NewLine[]) => (tempOrder.value = lines)

  /** The given fields replace those of the line with this key. */
  function mixCart(part: Partial<CartLine> & Pick<CartLine, 'key'>) {
    const isMeant = isSame(part.key)
    carts.value = carts.value.map((line) => (isMeant(line) ? { ...line, ...part } : line))
    return saveCart()
  }

  /** More of what is there already joins its line, at the new price. */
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

  /** A logout leaves the cart as it is. What a guest has found goes on with whoever logs in, what somebody else has found doesn't. */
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

  // The checkout has taken it by then, and keeps it for who comes back.
  followSession(() => () => changeOrder([]))

  return { carts, tempOrder, initCart, saveCart, updateCarts, changeOrder, mixCart, addCart, increase, decrease, remove }
})
