import { amapAddress, amapKey } from '@/config'
import { request } from '@/platform/http'
import type { MapPoint, Place } from '@/platform/location'
import { delay } from '@/utils/delay'

export const cities = {
  北京市: { latitude: 39.90469, longitude: 116.40717 },
  上海市: { latitude: 31.23037, longitude: 121.4737 },
  广州市: { latitude: 23.12908, longitude: 113.26436 },
  深圳市: { latitude: 22.54309, longitude: 114.05787 },
  成都市: { latitude: 30.57227, longitude: 104.06654 },
  杭州市: { latitude: 30.27408, longitude: 120.15507 },
} satisfies Record<string, MapPoint>
export type City = keyof typeof cities
export const cityNames = Object.keys(cities) as City[]

/** Shown until the first addresses are loaded. */
export const landmarks: Place[] = [
  { name: '天安门广场', address: '北京市东城区东长安街', latitude: 39.90374, longitude: 116.39783 },
  { name: '故宫博物院', address: '北京市东城区景山前街4号', latitude: 39.91634, longitude: 116.39714 },
  { name: '王府井大街', address: '北京市东城区王府井大街', latitude: 39.91389, longitude: 116.41378 },
  { name: '国家体育场(鸟巢)', address: '北京市朝阳区国家体育场南路1号', latitude: 39.99289, longitude: 116.39632 },
]

/** Returns places near a point. Without a key for the map service, returns invented places. */
export function placesAround(centre: MapPoint, city: string): Promise<Place[]> {
  return Number(amapKey) === 0 ? madeUpAround(centre, city) : knownAround(centre)
}

interface AroundReply {
  status: string
  info: string
  /** If a place has no address, `address` is an empty list. `location` has the form "longitude,latitude". */
  pois?: { name: string; address: string | []; location: string }[]
}

async function knownAround({ latitude, longitude }: MapPoint): Promise<Place[]> {
  const wishes = { key: amapKey, location: `${longitude.toFixed(6)},${latitude.toFixed(6)}`, types: '餐饮服务', radius: '1000', extensions: 'base' }
  const { data } = await request({ url: `${amapAddress}/v3/place/around?${new URLSearchParams(wishes)}`, method: 'GET' })
  const { status, info, pois = [] } = data as AroundReply
  if (status !== '1') throw new Error('附近地址加载失败', { cause: info })
  return pois.map(({ name, address, location }) => {
    const [east = 0, north = 0] = location.split(',').map(Number)
    return { name, address: String(address), latitude: north, longitude: east }
  })
}

const houses = ['购物中心', '写字楼', '住宅小区', '公园', '学校']
const streets = ['中山路', '人民路', '解放路', '建设路', '和平路']
/** The delay before the invented places are returned, in milliseconds. It imitates the response time of the map service. */
const pause = 800

async function madeUpAround({ latitude, longitude }: MapPoint, city: string): Promise<Place[]> {
  await delay(pause)
  const nearby = (degrees: number) => degrees + (Math.random() - 0.5) * 0.02
  return houses.map((house, index) => ({
    name: `${house}${index + 1}`,
    address: `${city}${streets[index]}${Math.ceil(Math.random() * 100) || 1}号`,
    latitude: nearby(latitude),
    longitude: nearby(longitude),
  }))
}
