import { newCredentials } from '../bucket.ts'
import type { Family } from '../family.ts'

export default {
  sessionCredentialsV2: (call) => call.userId && { credentials: newCredentials() },
} satisfies Family
