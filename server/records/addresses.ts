import type { UserReceiveAddr } from '../../src/api/address.ts'
import type { Shopping } from '../../src/api/order.ts'
import { meant, refuseUnless, type Input } from '../family.ts'
import { gathered } from '../gathered.ts'
import { regionsDownTo } from '../regions.ts'
import { table } from '../tables.ts'

/** A user's delivery address. `adcode` is the code of the district. It also determines the province and the city. */
export interface Address extends Pick<UserReceiveAddr, 'id' | 'userName' | 'mobile' | 'adcode' | 'address'> {
  userId: string
  isDefault: 0 | 1
}

export const addresses = table<Address>('address', (address) => address.id)

const byUser = gathered(addresses, (address) => address.userId)

/** Returns a user's addresses: first the default address, then the others, the latest first. */
export const addressesOf = (userId: string) => byUser(userId).toReversed().sort((one, other) => other.isDefault - one.isDefault)

export const ownAddress = (id: string, userId: string) => meant(addresses.get(id), (address) => address.userId === userId, '该收货地址不存在')

type Receiver = Pick<Address, 'userName' | 'mobile' | 'adcode' | 'address'>

/** Reads and checks the receiver's name, phone number and address. */
export function receiverIn(input: Input): Receiver {
  const [userName, mobile, adcode, address] = [input.text('userName').trim(), input.text('mobile').trim(), input.text('adcode'), input.text('address').trim()]
  refuseUnless(userName, '请输入收货人')
  refuseUnless(mobile, '请输入手机号码')
  refuseUnless(regionsDownTo(adcode).length, '请选择地区')
  refuseUnless(address, '请输入详细地址')
  return { userName, mobile, adcode, address }
}

export function addressInfoOf({ id, isDefault, ...receiver }: Readonly<Address>): UserReceiveAddr {
  return { id, isDefault, ...shoppingOf(receiver) }
}

/** Returns an address in the form that orders contain, with the names of the province, the city and the district. */
export function shoppingOf({ userName, mobile, adcode, address }: Readonly<Receiver>): Omit<Shopping, 'street'> {
  const regions = regionsDownTo(adcode)
  const [province = '', city = '', district = ''] = regions.map(({ fullname }) => fullname)
  // Some cities, such as Beijing, are also provinces. Then `city` is empty, so that the name isn't shown twice.
  return { userName, mobile, adcode, address, regions: JSON.stringify(regions), province, city: city === province ? '' : city, district }
}
