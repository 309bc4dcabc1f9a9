import { ajax } from './imAjax'
import type { Paging } from './records'

/** A group chat. */
export interface UserGroup {
  id: string
  name: string
  avatar: string
  userCount: number
}

/** The group chats that the user belongs to. */
export const fetchGroups = async ({ keyword, pageNo = 1, pageSize = 10 }: Paging & { keyword?: string } = {}) =>
  (await ajax<UserGroup[] | undefined>({ url: '/userGroup/myList', data: { keyword, pageNo, pageSize } })) ?? []
