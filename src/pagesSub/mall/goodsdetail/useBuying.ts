import { shallowReactive } from 'vue'
import type { Product } from '@/api/goods'
import { useAction } from '@/composables/useAction'
import { showModal } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { openPage } from '@/platform/pageStack'
import { useCartStore, type NewLine } from '@/store/modules/cart'
import { useUserStore } from '@/store/modules/user'
import { delay } from '@/utils/delay'
import type { useSkus } from './useSkus'

/**
 * The control that has opened the variant picker: the button to buy, the button for the cart, or the row with the selected variant (''). The buttons in
 * the picker depend on this.
 */
type Origin = '' | 'buy' | 'cart'

/** Puts the goods into the cart, or opens the checkout. Before the first order, asks for consent to use the user's address. */
export function useBuying(product: () => Product | undefined, { skuGroups, sku, pickStr, count, skuCheck }: ReturnType<typeof useSkus>) {
  const user = useUserStore()
  const cart = useCartStore()
  const action = useAction()

  const spec = shallowReactive<{ show: boolean; from: Origin }>({ show: false, from: '' })
  const openSpec = (from: Origin) => Object.assign(spec, { show: true, from })
  const closeSpec = () => (spec.show = false)

  async function askConsent(content: string) {
    user.loginGuard()
    const isFirst = Number(user.userInfo.hasOrder) === 0
    if (isFirst && !(await showModal({ content }))) throw new Error('已取消')
  }

  function lineOf(quantity: number): NewLine {
    const goods = product()
    if (!goods) throw new Error('商品还没有加载出来')
    const { id, name, shopId, mainimage, postage, noPostage, customs } = goods
    const { price, originalPrice } = sku.value ?? goods
    return {
      name, shopId, postage, noPostage, customs, price, originalPrice, quantity,
      key: sku.value?.id ?? id,
      img: sku.value?.mainimage || mainimage,
      sku: sku.value ? pickStr.value : '',
      productId: id,
      productSkuId: sku.value?.id ?? '',
    }
  }

  async function add(quantity: number) {
    await askConsent('系统将使用您提供的地址信息用于快递投送，点击确定可继续下单，点击取消放弃下单。')
    skuCheck()
    void cart.addCart(lineOf(quantity))
    closeSpec()
    toast('添加成功', { icon: 'success' })
    // The button stays busy for a moment, so that a double tap doesn't add a second piece.
    await delay(400)
  }

  /** The action of the cart button at the bottom of the page. If the goods have variants, the user first chooses one. */
  const joinCart = () => action.run(async () => {
    user.loginGuard()
    if (skuGroups.value.length) openSpec('cart')
    else await add(1)
  })
  const popJoinCart = () => action.run(() => add(count.value))

  const placeOrder = () => action.run(async () => {
    await askConsent('系统将使用您提供的地址信息，用于快递投送？')
    skuCheck()
    cart.changeOrder([lineOf(count.value)])
    openPage('pagesSub/mall/order/create')
  })

  return { spec, openSpec, closeSpec, joinCart, popJoinCart, placeOrder }
}
