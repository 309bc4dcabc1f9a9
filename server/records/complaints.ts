import type { Complaint } from '../../src/api/complain.ts'
import { table } from '../tables.ts'

/** A complaint, for example about a user or a post. It is only stored: this server has no tool to review it. */
interface KeptComplaint extends Complaint {
  id: string
  /** Missing if a guest has sent the complaint. */
  userId?: string
  /** URLs. */
  pictures: string[]
  /** Unix time in seconds. */
  createDate: number
}

export const complaints = table<KeptComplaint>('complaint', (complaint) => complaint.id)
