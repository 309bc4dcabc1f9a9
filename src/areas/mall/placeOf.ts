import type { Shopping } from '@/api/order'

export type Place = Pick<Shopping, 'province' | 'city' | 'district' | 'street' | 'address'>

/** Headings that group counties in the list of regions, such as "县" and "省直辖县". An address doesn't contain them. */
const heading = /^县$|直辖县/

/** Returns a delivery address as one text. */
export const placeOf = ({ province, city, district, street, address }: Place) =>
  [province, heading.test(city) ? '' : city, district, street, address].join('')
