import type { UserReceiveAddr } from '../../src/api/address.ts'
import { refuse } from '../family.ts'
import { gathered } from '../gathered.ts'
import { regionsDownTo } from '../regions.ts'
import { table } from '../tables.ts'

/** Where a buyer receives parcels. The code of the district tells all its regions. */
export interface Address extends Pick<UserReceiveAddr, 'id' | 'userName' | 'mobile' | 'adcode' | 'address'> {
  userId: string
  isDefault: 0 | 1
}

export const addresses = table<Address>('address', (address) => address.id)

const byUser = gathered(addresses, (address) => address.userId)

/** The default first, then the latest. */
export const addressesOf = (userId: string) => byUser(userId).toReversed().sort((one, other) => other.isDefault - one.isDefault)

export function ownAddress(id: string, userId: string): Readonly<Address> {
  const address = addresses.get(id)
  return address?.userId === userId ? address : refuse('该收货地址不存在')
}

export function addressInfoOf({ id, userName, mobile, adcode, address, isDefault }: Readonly<Address>): UserReceiveAddr {
  const regions = regionsDownTo(adcode)
  const [province = '', city = '', district = ''] = regions.map(({ fullname }) => fullname)
  // Four cities are provinces themselves and needn't be named twice.
  return { id, userName, mobile, adcode, address, isDefault, regions: JSON.stringify(regions), province, city: city === province ? '' : city, district }
}
