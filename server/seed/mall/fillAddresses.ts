import { addresses } from '../../records/addresses.ts'
import { idOf, userIdOf } from '../ids.ts'
import { names } from '../names.ts'
import { homes } from './buyers.ts'

export function seedAddresses(): void {
  for (const [place, name] of names.entries()) {
    const mobile = `138000000${String(place + 1).padStart(2, '0')}`
    for (const [index, { receiver, adcode, address }] of (homes[name] ?? []).entries()) {
      addresses.put({ id: addressIdOf(name, index), userId: userIdOf(name), userName: receiver, mobile, adcode, address, isDefault: index ? 0 : 1 })
    }
  }
}

export const addressIdOf = (name: (typeof names)[number], index = 0) => idOf('address', `${name} ${index}`)
