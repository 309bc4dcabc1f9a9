import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { storageKey } from '@/config'
import { get, set } from '@/platform/storage'
import type { Yuan } from '@/utils/money'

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
}

export type NewLine = Omit<CartLine, 'check'>

const isSame = (key: string) => (line: CartLine) => String(line.key) === String(key)

/** The cart lives on the phone; no server knows of it. */
export const useCartStore = defineStore('cart', () => {
  const carts = shallowRef<readonly CartLine[]>([])
  /** What the next checkout is about. */
  const tempOrder = shallowRef<readonly NewLine[]>([])

  /** Runs before anything is changed, since each change saves all lines, and again when another window has changed them. */
  function initCart() {
    const kept = get<CartLine[]>(storageKey.cart)
    const isPicked = ({ key }: CartLine) => carts.value.some((line) => line.check && isSame(key)(line))
    if (Array.isArray(kept)) carts.value = kept.filter((line) => line?.key).map((line) => ({ ...line, check: isPicked(line) }))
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
    carts.value = [{ ...line, check: false }, ...carts.value]
    return saveCart()
  }

  const increase = ({ key, quantity }: CartLine) => mixCart({ key, quantity: quantity + 1 })
  const decrease = ({ key, quantity }: CartLine) => mixCart({ key, quantity: Math.max(1, quantity - 1) })
  function remove({ key }: Pick<CartLine, 'key'>) {
    carts.value = carts.value.filter((line) => !isSame(key)(line))
    return saveCart()
  }

  return { carts, tempOrder, initCart, saveCart, updateCarts, changeOrder, mixCart, addCart, increase, decrease, remove }
})
