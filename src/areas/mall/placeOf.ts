import type { Shopping } from '@/api/order'

export type Place = Pick<Shopping, 'province' | 'city' | 'district' | 'street' | 'address'>

/** Returns a delivery address as one text. */
export const placeOf = ({ province, city, district, street, address }: Place) => [province, city, district, street, address].join('')
