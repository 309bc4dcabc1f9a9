import type { ShopInfo } from '../../../src/api/shop.ts'
import { phoneOf } from '../../codes.ts'
import { meant, refuseUnless, type Family, type Input } from '../../family.ts'
import { isOpen, openShop, shopBy, shopInfoOf, shops, type Shop } from '../../records/shops.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'
import { now } from '../../times.ts'

const longestIntro = 40

export default {
  /** Returns the public data of a shop. The uploaded photos are left out, because they show the business licence. */
  getPortalShopInfo: ({ input }): ShopInfo => ({ ...shopInfoOf(openShop(input.text('id'))), failMessage: '', shopPhotosList: [] }),

  applyShop({ input, userId }): ShopInfo {
    const told = { userId, ...toldOf(input) }
    const known = madeBefore(shops.all(), told)
    if (known) return shopInfoOf(known)
    const former = shopBy(userId)
    refuseUnless(!former || !isOpen(former), '您已经开过店铺了')
    return shopInfoOf(shops.put({ ...told, id: former?.id ?? newId(), intro: '', shopStatus: -1, failMessage: '', starCount: 0, createDate: now() }))
  },
  getUpdateDetail: ({ input, userId }): ShopInfo => shopInfoOf(ownShop(input.text('id'), userId)),
  update({ input, userId }): void {
    const intro = input.text('intro')
    refuseUnless([...intro].length <= longestIntro, `店铺简介最多${longestIntro}个字`)
    shops.put({ ...ownShop(input.text('id'), userId), ...toldOf(input), intro })
  },
} satisfies Family

const ownShop = (id: string, userId: string): Readonly<Shop> => meant(shopBy(userId), (shop) => shop.id === id, '只能修改自己的店铺')

/** Reads and checks the form in which the owner describes a shop. */
function toldOf(input: Input): Pick<Shop, 'shopLogo' | 'shopName' | 'tel' | 'province' | 'city' | 'area' | 'pcaCode' | 'shopAddress' | 'shopLng' | 'shopLat' | 'shopPhotosList'> {
  const told = {
    shopLogo: input.text('shopLogo'), shopName: input.text('shopName').trim(), tel: phoneOf(input, 'tel'),
    province: input.text('province'), city: input.text('city'), area: input.text('area'), pcaCode: input.text('pcaCode'),
    shopAddress: input.text('shopAddress').trim(), shopLng: input.number('shopLng'), shopLat: input.number('shopLat'),
    shopPhotosList: input.records('imgUrlList').map((photo) => ({ mediaUrl: photo.text('mediaUrl'), type: photo.number('type') })),
  }
  refuseUnless(told.shopLogo, '请选择店铺图标')
  refuseUnless(told.shopName, '请输入店铺名字')
  refuseUnless(told.pcaCode, '请选择所在区域')
  refuseUnless(told.shopAddress, '请输入详细地址')
  return told
}
