import { post, rows } from './mainAjax'
import { toCount, withIds, type Paging } from './records'

/** A person whom the user has invited to the app. */
export interface UserSpreadLog {
  id: string
  mobile: string
  userName: string
}

interface Invited {
  /** 1 means people that the user has invited directly. */
  level: number
  status?: number
}

export const selfCount = ({ level, status = 3 }: Invited) => post('/userSpreadLog/selfCount', { level, status }).then(toCount)
export const selfList = async ({ level, status = 3, pageNo = 1, pageSize = 10 }: Invited & Paging) =>
  withIds(await rows<UserSpreadLog>('/userSpreadLog/selfList', { level, status, pageNo, pageSize }), pageNo)
