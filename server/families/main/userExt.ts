import type { Family } from '../../family.ts'
import { userOf, users } from '../../records/users.ts'

export default {
  upBgImg({ input, userId }): void {
    users.put({ ...userOf(userId), bgImg: input.text('bgImg') })
  },
} satisfies Family
