import type { ProductMedia } from '../../src/api/goods.ts'
import { refuse, refuseUnless, type Input } from '../family.ts'
import { skusOf, type Goods, type Sku } from '../records/goods.ts'
import { specs, specValues } from '../records/specs.ts'
import { categoryNameOf } from '../seed/mall/categories.ts'
import { newId } from '../tables.ts'
import { mediaOf } from './written.ts'

// These functions read and check the form in which a seller describes goods.

const [mostPictures, mostSpecs, mostSkus] = [8, 3, 10_000]

type Told = Pick<Goods, 'name' | 'categoryId' | 'detail' | 'isRecommend' | 'mainimage' | 'subimages' | 'postage' | 'price' | 'originalPrice' | 'stock'>

export function goodsIn(input: Input): Told {
  const [name, categoryId, detail] = [input.text('name').trim(), input.text('categoryId'), input.longText('detail', 'article')]
  const subimages = input.records('subimages').map(pictured)
  const pictures = subimages.filter(({ type }) => type === 'img')
  refuseUnless(name, '请输入商品名')
  refuseUnless(pictures.length <= mostPictures && subimages.length <= pictures.length + 1, `最多${mostPictures}张图片和1个视频`)
  refuseUnless(categoryNameOf(categoryId), '请选择商品分类')
  refuseUnless(detail, '请设置商品详情')
  return {
    name, categoryId, detail, subimages,
    mainimage: pictures[0]?.mediaUrl || refuse('请添加图片'),
    isRecommend: input.number('isRecommend') === 1 ? 1 : 0,
    postage: input.cents('postage', '运费'),
    ...(variantsIn(input).length ? { price: 0, originalPrice: 0, stock: 0 } : pricesIn(input)),
  }
}

function pictured(item: Input): ProductMedia {
  const { mediaUrl, smallUrl, width, height } = mediaOf(item)
  const kind = item.text('type') === 'video' ? { type: 'video' as const, duration: item.number('duration') } : { type: 'img' as const }
  return { mediaUrl, smallUrl, width, height, ...kind }
}

function pricesIn(input: Input): Pick<Sku, 'price' | 'originalPrice' | 'stock'> {
  const [stock, price] = [input.text('stock'), input.cents('price', '售价')]
  refuseUnless(/^\d{1,7}$/.test(stock), '请输入正确的库存')
  // Payment providers don't accept an amount of 0.
  refuseUnless(price, '售价不能为0')
  return { price, originalPrice: input.text('originalPrice') ? input.cents('originalPrice', '原价') : 0, stock: Number(stock) }
}

const variantsIn = (input: Input): Input[] => input.records('skuList', mostSkus)

/** Returns the variants that the seller has entered. Variants that already exist keep their ids, because carts and orders contain these ids. */
export function skusIn(input: Input, { id: productId, shopId }: Pick<Goods, 'id' | 'shopId'>): Sku[] {
  const known = new Map(skusOf(productId).map((sku) => [combinationOf(sku), sku.id]))
  const rows = variantsIn(input).map((row) => {
    const [groupKeyId, groupValId] = [row.text('groupKeyId'), row.text('groupValId')]
    const groupSpace = spaceOf(groupKeyId.split('_'), groupValId.split('_'), shopId)
    const id = known.get(combinationOf({ groupValId })) ?? newId()
    return { id, productId, groupKeyId, groupValId, groupSpace, mainimage: row.text('mainimage'), ...pricesIn(row) }
  })
  const isWhole = new Set(rows.map(combinationOf)).size === rows.length && new Set(rows.map(({ groupKeyId }) => groupKeyId)).size <= 1
  refuseUnless(isWhole, '商品规格有误，请重新设置')
  return rows
}

/** Identifies a variant by its spec values. The order of the specs doesn't matter. */
const combinationOf = ({ groupValId }: Pick<Sku, 'groupValId'>): string => groupValId.split('_').sort().join('_')

/** Returns the names of a variant's specs and values, such as "颜色:原木;尺寸:大号". */
function spaceOf(specIds: readonly string[], valueIds: readonly string[], shopId: string): string {
  refuseUnless(specIds.length === valueIds.length && specIds.length <= mostSpecs, '商品规格有误，请重新设置')
  const pairs = specIds.map((specId, place) => {
    const [spec, value] = [specs.get(specId), specValues.get(valueIds[place] ?? '')]
    refuseUnless(spec?.shopId === shopId && value?.specId === specId, '商品规格有误，请重新设置')
    return `${spec.name}:${value.value}`
  })
  return pairs.join(';')
}
