import { fetchGroupMember, vestEnum, type UserGroupRel } from '@/api/group'
import type { Paging } from '@/api/records'
import type { UserRow } from '@/api/user'

export type Member = UserGroupRel & UserRow

/** Adds the field `avatarUrl`, which the lists of people need. */
export const asPeople = (members: UserGroupRel[]): Member[] => members.map((member) => ({ ...member, avatarUrl: member.avatar }))

/** Returns the ordinary members of a group, without the owner and the administrators. */
export const fetchPlainMembers = async (page: Paging & { id: string; name: string }) => asPeople(await fetchGroupMember({ ...page, vest: '成员' }))

export const isManager = ({ vest }: Member) => vest === vestEnum.MASTER || vest === vestEnum.ADMIN
