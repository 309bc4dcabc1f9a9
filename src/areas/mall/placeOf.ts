import type { Shopping } from '@/api/order'

export type Place = Pick<Shopping, 'province' | 'city' | 'district' | 'street' | 'address'>

/** Where a parcel goes, as it stands on its label. */
export const placeOf = ({ province, city, district, street, address }: Place) => [province, city, district, street, address].join('')
