import type { Credentials } from '../../../src/media/postPolicy.ts'
import { newCredentials } from '../../bucket.ts'
import type { Family } from '../../family.ts'

export default {
  sessionCredentialsV2: ({ userId }): { credentials: Credentials } => ({ credentials: newCredentials(userId) }),
} satisfies Family
