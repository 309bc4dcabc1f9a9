import type { Complaint } from '../../src/api/complain.ts'
import { table } from '../tables.ts'

/** A complaint, for example about a user or a post. This server only stores complaints and has no tool to review them. */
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
