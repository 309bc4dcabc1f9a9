import { amapAddress, amapKey } from '@/config'
import { request } from '@/platform/http'
import { locked } from '@/utils/locked'
import { change, get, rows } from './mallAjax'
import { parsed, type Flag } from './records'

/** A buyer's delivery address. */
export interface UserReceiveAddr {
  id: string
  userName: string
  mobile: string
  /** The code of the smallest region, which is the last one in `regions`. */
  adcode: string
  /** A list of `Region` records as JSON text, beginning with the province. */
  regions: string
  /** Street and house number. */
  address: string
  isDefault: Flag
  /** The names of the `regions`. The server fills in these three fields. `city` is empty if the city is also a province. */
  province: string
  city: string
  district: string
}

export interface DistrictNode {
  id: string
  adcode: string
  name: string
  fullname: string
  /** 1 for a province, 2 for a city, 3 for a district. */
  level: number
  districts?: DistrictNode[]
}

/** A region in a stored address. The buyer's form stores the name of the region as `fullname`, the seller's form as `name`. */
export type Region = Pick<DistrictNode, 'adcode' | 'level'> & Partial<Pick<DistrictNode, 'name' | 'fullname'>>

/** Parses the `regions` text of an address or an order. */
export function regionsIn(text?: string): Region[] {
  const regions = parsed<Region[] | object>(text)
  return Array.isArray(regions) ? regions : []
}

type AddressForm = Pick<UserReceiveAddr, 'userName' | 'mobile' | 'adcode' | 'regions' | 'address' | 'isDefault'>

export const myAddresses = () => rows<UserReceiveAddr>('/userReceiveAddr/list')
export const getAddress = (id: string) => get<UserReceiveAddr>('/userReceiveAddr/getById', { id })
export const createAddress = locked((form: AddressForm) => change('/userReceiveAddr/add', form))
export const updateAddress = locked((form: AddressForm & { id: string }) => change('/userReceiveAddr/update', form))
export const removeAddress = locked((ids: string) => change('/userReceiveAddr/delete', { ids }))
export const userDefault = () => get<UserReceiveAddr | undefined>('/userReceiveAddr/userDefault')

const rootKey = '1000000'
/** Maps the id of a region to the regions directly below it. All regions are loaded at once and kept until the app is closed. */
const districts = new Map<string, DistrictNode[]>()

let loading: Promise<void> | undefined

/** Returns the regions directly below the region with the id `key`. Without a `key`, returns the provinces. */
export async function district(key = rootKey): Promise<DistrictNode[]> {
  if (!districts.has(key)) await (loading ??= loadDistricts().finally(() => (loading = undefined)))
  return districts.get(key) ?? []
}

async function loadDistricts() {
  const { result } = await get<{ result: DistrictNode[] }>('/userReceiveAddr/getMapAdds', {}, { result: [] })
  districts.set(rootKey, result)
  result.forEach(keepBelow)
}

function keepBelow({ id, districts: below }: DistrictNode): void {
  if (districts.has(id) || !below?.length) return
  districts.set(id, below)
  below.forEach(keepBelow)
}

interface Point {
  longitude: number
  latitude: number
}

export interface Regeocode {
  formatted_address: string
  addressComponent: { province: string; city: string; district: string; adcode: string }
}

/** Looks up the address of a point on the map. */
export async function regeo({ longitude, latitude }: Point): Promise<Regeocode | undefined> {
  if (!longitude || !latitude) throw new Error('参数错误')
  const query = new URLSearchParams({ key: amapKey, location: `${longitude},${latitude}` })
  const { data } = await request({ url: `${amapAddress}/v3/geocode/regeo?${query}`, method: 'GET' })
  const found = (data as { regeocode?: Regeocode } | null)?.regeocode
  if (!found) return
  const { city, district, adcode } = found.addressComponent
  // If an address has no city or district, the service sends an empty list instead of a text. `String` converts it to an empty text.
  return { ...found, addressComponent: { ...found.addressComponent, city: String(city), district: String(district), adcode: String(adcode) } }
}

/** Returns the URL of a small map picture around a point. */
export const getStaticMap = ({ longitude, latitude, zoom = 15, width = 400, height = 200 }: Point & { zoom?: number; width?: number; height?: number }) =>
  `${amapAddress}/v3/staticmap?key=${amapKey}&location=${longitude.toFixed(6)},${latitude.toFixed(6)}&zoom=${zoom}&size=${width}*${height}`
