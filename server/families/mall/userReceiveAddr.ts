import type { DistrictNode, UserReceiveAddr } from '../../../src/api/address.ts'
import type { Family, Input } from '../../family.ts'
import { addresses, addressesOf, addressInfoOf, ownAddress, receiverIn, type Address } from '../../records/addresses.ts'
import { regions } from '../../regions.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'

export default {
  list: ({ userId }): UserReceiveAddr[] => addressesOf(userId).map(addressInfoOf),
  getById: ({ input, userId }): UserReceiveAddr => addressInfoOf(ownAddress(input.text('id'), userId)),
  userDefault({ userId }): UserReceiveAddr | undefined {
    const [first] = addressesOf(userId)
    return first?.isDefault ? addressInfoOf(first) : undefined
  },

  add({ input, userId }): void {
    const told = { userId, ...toldOf(input) }
    if (!madeBefore(addresses.all(), told)) keep({ ...told, id: newId() })
  },
  update: ({ input, userId }): void => keep({ ...ownAddress(input.text('id'), userId), ...toldOf(input) }),
  delete({ input, userId }): void {
    for (const id of input.texts('ids')) addresses.remove(ownAddress(id, userId).id)
  },

  getMapAdds: (): { result: DistrictNode[] } => ({ result: regions }),
} satisfies Family

function toldOf(input: Input): Omit<Address, 'id' | 'userId'> {
  return { ...receiverIn(input), isDefault: input.number('isDefault') === 1 ? 1 : 0 }
}

/** Saves an address. If it is the new default address, the previous default address becomes an ordinary one. */
function keep(address: Address): void {
  const former = address.isDefault ? addressesOf(address.userId).filter(({ isDefault }) => isDefault) : []
  for (const each of former) addresses.put({ ...each, isDefault: 0 })
  addresses.put(address)
}
