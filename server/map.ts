import type { FastifyInstance, FastifyRequest } from 'fastify'
import { distanceBetween, findPlaces } from '../src/platform/places.ts'
import { regions } from './regions.ts'

const cities = regions.flatMap((province) => (province.districts ?? []).map((city) => ({ province, city })))
/** If the nearest known place is closer than this distance in kilometres, its name becomes part of the address. */
const near = 3

/** Replaces the map service if the app is built without one. Returns the address of the nearest place in `src/platform/places.ts`. */
export function serveMap(app: FastifyInstance): void {
  app.get('/api/amap/v3/geocode/regeo', ({ query }: FastifyRequest<{ Querystring: { location?: string } }>) => {
    const [longitude = 0, latitude = 0] = query.location?.split(',').map(Number) ?? []
    const [place] = findPlaces({ longitude, latitude })
    const found = cities.find(({ city }) => place?.address.startsWith(city.fullname))
    const district = found?.city.districts?.find(({ fullname }) => place?.address.endsWith(fullname))
    if (!place || !found || !district) return { status: '0', info: 'ENGINE_RESPONSE_DATA_ERROR' }

    const [province, city] = [found.province.fullname, found.city.fullname]
    const distance = distanceBetween(place, { longitude, latitude })
    const spot = distance < near ? place.name + (distance ? '附近' : '') : ''
    return {
      status: '1',
      regeocode: {
        formatted_address: [...new Set([province, city, district.fullname, spot])].join(''),
        // For a city that is also a province, such as Beijing, the real service sends an empty list.
        addressComponent: { province, city: city === province ? [] : city, district: district.fullname, adcode: district.adcode },
      },
    }
  })
}
