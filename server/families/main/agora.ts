import { refuseUnless, type Call, type Family } from '../../family.ts'
import { takeSeat } from '../../records/channels.ts'

export default {
  createChannel({ input, userId }: Call): string {
    const id = input.text('channelName')
    refuseUnless(userId && /^[\da-f-]{36}$/.test(id), '通话编号有误')
    return takeSeat(id)
  },
} satisfies Family
