import type { ProductMedia } from '../../../src/api/goods.ts'
import { goods as goodsTable, skus as skuTable, type Goods, type Sku } from '../../records/goods.ts'
import { goodsComments } from '../../records/goodsComments.ts'
import { shops as shopTable } from '../../records/shops.ts'
import { specs as specTable, specValues } from '../../records/specs.ts'
import { clip, picture } from '../album.ts'
import { after, between, chance, day, present, restartChance, shuffled } from '../chance.ts'
import { idOf, userIdOf } from '../ids.ts'
import { names } from '../names.ts'
import { categoryIdOf, categoryNameOf, type CategoryName } from './categories.ts'
import { goods, postageOf, type Row } from './goods.ts'
import { everywhere, remarks } from './remarks.ts'
import { shops, type ShopName } from './shops.ts'

/** Creates the shops, their goods and the buyers' comments. */
export function seedShops(): void {
  // Restarts the random numbers. Otherwise, different variants could be sold out each time the demo data is created.
  restartChance()
  for (const [shopName, { owner, logo, intro, place, code, address, position, starCount }] of Object.entries(shops)) {
    const [province, city, area] = place
    const [shopLng, shopLat] = position
    shopTable.put({
      id: idOf('shop', shopName),
      userId: userIdOf(owner),
      shopName,
      shopLogo: picture(logo).mediaUrl,
      intro,
      tel: `138000000${String(names.indexOf(owner) + 1).padStart(2, '0')}`,
      province, city, area, pcaCode: code, shopAddress: address, shopLng, shopLat,
      shopStatus: 1,
      failMessage: '',
      starCount,
      createDate: present - between(320, 700) * day,
      shopPhotosList: [],
    })
  }

  const rows = Object.entries(goods).flatMap(([shop, below]) => below.map((row, place) => ({ shop: shop as ShopName, row, isRecommend: place < 3 })))
  const dated = shuffled(rows).map((each, place) => ({ ...each, createDate: Math.floor(present - (rows.length - place + chance()) * 4 * day) }))
  for (const { shop, row, isRecommend, createDate } of dated) {
    const one = goodsTable.put({ ...goodsOf(shop, row), isRecommend: isRecommend ? 1 : 0, createDate })
    for (const sku of skusOf(one, row)) noteSpecs(skuTable.put(sku), one.shopId)
  }
  seedComments()
}

const cents = (yuan: number) => Math.round(yuan * 100)

function goodsOf(shop: ShopName, { name, category, picture: main, price = 0, was = 0, facts, text, clip: filmed, specs = {}, stock, isKeptBack }: Row): Omit<Goods, 'isRecommend' | 'createDate'> {
  const { postage, noPostage } = postageOf[shop]
  const [specifications, growthStage = '', exp = ''] = facts
  const drawn = Object.values(specs).flatMap((values) => (typeof values === 'string' ? [] : Object.values(values).filter((value) => typeof value === 'string')))
  const pictured = (image: string): ProductMedia => ({ ...picture(image), type: 'img' })
  const [words = '', ...scenes] = text.split('!')
  const paragraphs = words.split('\n').map((line) => `<p>${line}</p>`)
  return {
    id: idOf('goods', name),
    shopId: idOf('shop', shop),
    categoryId: categoryIdOf(category),
    name,
    mainimage: picture(main).mediaUrl,
    // The goods page starts with the main picture, or with a video that has this picture as its cover.
    subimages: [...(filmed ? [{ ...clip(filmed), smallUrl: picture(main).smallUrl, type: 'video' as const }] : []), ...[...new Set([main, ...drawn, ...scenes])].map(pictured)],
    detail: [...paragraphs, ...[...scenes, main].map((image) => `<p><img src="${picture(image).mediaUrl}"></p>`)].join(''),
    specifications, growthStage, exp,
    price: cents(price),
    originalPrice: cents(was),
    stock: stock ?? between(40, 400),
    totalSales: Math.floor(chance() ** 2 * 1800),
    postage: cents(postage),
    noPostage: noPostage === null ? null : cents(noPostage),
    status: isKeptBack ? 2 : 1,
  }
}

/** Returns a variant for each combination of spec values, such as "red, large". Some variants are sold out. */
function skusOf({ id: productId, shopId, price, originalPrice }: Goods, { name, specs = {}, stock }: Row): Sku[] {
  const groups = Object.entries(specs).map(([spec, values]) => ({
    spec,
    values: typeof values === 'string' ? values.split(' ').map((value) => [value, undefined] as const) : Object.entries(values),
  }))
  if (!groups.length) return []
  const lowest = Math.min(...groups.flatMap(({ values }) => values.flatMap(([, mark]) => (typeof mark === 'number' ? [cents(mark)] : []))), price || Infinity)
  const combinations = groups.reduce<[spec: string, value: string, mark?: string | number][][]>(
    (before, { spec, values }) => before.flatMap((chosen) => values.map(([value, mark]): (typeof before)[number] => [...chosen, [spec, value, mark]])),
    [[]],
  )
  return combinations.map((chosen) => {
    const marks = chosen.map(([, , mark]) => mark)
    const priced = marks.find((mark) => typeof mark === 'number')
    const drawn = marks.find((mark) => typeof mark === 'string')
    const own = priced === undefined ? price : cents(priced)
    return {
      id: idOf('sku', `${name} ${chosen.map(([, value]) => value).join(' ')}`),
      productId,
      groupKeyId: chosen.map(([spec]) => idOf('spec', `${shopId} ${spec}`)).join('_'),
      groupValId: chosen.map(([spec, value]) => idOf('specValue', `${shopId} ${spec} ${value}`)).join('_'),
      groupSpace: chosen.map(([spec, value]) => `${spec}:${value}`).join(';'),
      price: own,
      originalPrice: Math.round((originalPrice * own) / lowest / 100) * 100,
      stock: stock ?? (chance() < 0.15 ? 0 : between(3, 90)),
      mainimage: drawn ? picture(drawn).mediaUrl : '',
    }
  })
}

/** Adds the specs of a variant to the shop, so that the seller can use these specs for other goods. */
function noteSpecs({ groupKeyId, groupValId, groupSpace }: Readonly<Sku>, shopId: string): void {
  const [specIds, valueIds] = [groupKeyId.split('_'), groupValId.split('_')]
  for (const [place, pair] of groupSpace.split(';').entries()) {
    const [[name = '', value = ''], specId = '', id = ''] = [pair.split(':'), specIds[place], valueIds[place]]
    specTable.put({ id: specId, shopId, name })
    specValues.put({ id, specId, value })
  }
}

function seedComments(): void {
  const said = goodsTable.all().flatMap(({ id: productId, shopId, categoryId, createDate }) => {
    const about = [...shuffled(remarks[categoryNameOf(categoryId) as CategoryName]), ...shuffled(everywhere)]
    const buyers = shuffled(names)
    return about.slice(0, chance() < 0.1 ? 0 : between(4, about.length)).map((content, place) => ({
      orderItemId: idOf('comment', `${productId} ${place}`),
      productId, shopId, content,
      userId: userIdOf(buyers[place] ?? 'linxia'),
      score: chance() < 0.85 ? 5 : 4,
      logisticsScore: chance() < 0.8 ? 5 : 4,
      serviceScore: chance() < 0.9 ? 5 : 4,
      createDate: after(createDate, 200),
    }))
  })
  for (const comment of said.sort((one, other) => one.createDate - other.createDate)) goodsComments.put(comment)
}
