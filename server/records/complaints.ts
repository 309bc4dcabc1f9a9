import type { Complaint } from '../../src/api/complain.ts'
import { table } from '../tables.ts'

/** What somebody has reported; who decides about it works elsewhere. */
interface KeptComplaint extends Complaint {
  id: string
  /** Absent for a guest. */
  userId?: string
  /** Addresses. */
  pictures: string[]
  /** Seconds. */
  createDate: number
}

export const complaints = table<KeptComplaint>('complaint', (complaint) => complaint.id)
