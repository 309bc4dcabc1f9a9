import { newCredentials } from '../bucket.ts'
import type { Family } from '../family.ts'

export default {
  sessionCredentialsV2: ({ userId }) => ({ credentials: newCredentials(), userId }),
} satisfies Family
