import { storageKey } from '../src/config.ts'
import { database } from '../src/platform/database.ts'
import type { CartLine } from '../src/store/modules/cart.ts'
import { choiceOf, goods, isOnSale, productOf, skuInfoOf, skusOf } from './records/goods.ts'
import { idOf, userIdOf } from './seed/ids.ts'

/** The goods in the cart of the first demo user, 13800000001. */
const wishes = [
  { name: '三文鱼无谷全价猫粮 1.8kg', specs: '', quantity: 1 },
  { name: '波浪猫抓板，抓完还能躺', specs: '原木/大号', quantity: 1 },
  { name: '毛线球三个装', specs: '', quantity: 2 },
]

/**
 * Returns a script that stores the `wishes` in the browser, because carts are only stored on the phone. The app moves the goods into the
 * cart when the first demo user logs in.
 */
export function fillFirstCart(): string {
  const lines = JSON.stringify(wishes.flatMap(lineOf))
  const { name, version, store } = database
  return `<script>{
  const opening = indexedDB.open('${name}', ${version})
  opening.onupgradeneeded = () => opening.result.createObjectStore('${store}')
  opening.onsuccess = () => {
    const change = opening.result.transaction('${store}', 'readwrite')
    // This fails if the key exists, so each browser gets the goods only once. The app never deletes the key.
    change.objectStore('${store}').add(${asScript(lines)}, '${storageKey.waitingCart}').onerror = (event) => event.preventDefault()
    opening.result.close()
  }
}</script>`
}

function lineOf({ name, specs, quantity }: (typeof wishes)[number]): CartLine[] {
  const one = goods.get(idOf('goods', name))
  const sku = skusOf(one?.id ?? '').find((each) => choiceOf(each) === specs)
  if (!one || !isOnSale(one) || (specs && !sku)) return []
  const { shopId, mainimage, postage, noPostage, customs, ...offer } = productOf(one)
  const { price, originalPrice } = sku ? skuInfoOf(sku) : offer
  return [{
    shopId, postage, noPostage, customs, price, originalPrice, quantity,
    name: one.name,
    userId: userIdOf('linxia'),
    key: sku?.id ?? one.id,
    img: sku?.mainimage || mainimage,
    sku: specs,
    productId: one.id,
    productSkuId: sku?.id ?? '',
  }]
}

/** Returns a text as a JavaScript string. "<" is escaped, so that the name of goods can't end the script with "</script>". */
const asScript = (text: string) => JSON.stringify(text).replaceAll('<', '\\u003c')
