import type { Family } from '../family.ts'
import { userOf, users } from '../users.ts'

export default {
  upBgImg({ input, userId }) {
    users.put({ ...userOf(userId), bgImg: input.text('bgImg') })
  },
} satisfies Family
