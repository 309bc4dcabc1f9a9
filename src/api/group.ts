import { loadOnce } from '@/utils/loadOnce'
import { change, post, rows } from './imAjax'
import { toCount, type Flag, type Link, type Paging } from './records'

/** A group chat as shown in lists. */
export interface UserGroup {
  id: string
  name: string
  avatar: string
  userCount: number
  brief?: string
  /** The name of the group's category. */
  labelName?: string
}

/** A group with all details, including the user's own role and rights. */
export interface GroupDetail extends UserGroup {
  brief: string
  /** Set if the group was dissolved. */
  isDelete: Flag
  /** Set if only managers may write. */
  isSilent: Flag
  /** Set if ordinary members may invite other users. */
  isInvite: Flag
  /** Set if a manager must approve new members. */
  isInviteAuth: Flag
  isPublic: Flag
  addr?: string
  /** The id of the group's category. */
  labelId?: string
  /** The id and the name of the group's owner. */
  userId: string
  userName?: string
  /** The number of older messages that new members can read. */
  maxRecentMsg?: number
  myVest: Vest
  /** The user's rights as a bit mask (see `ruleEnum` in `IM/Group`). Negative if the user isn't a member or the group was dissolved. */
  myRule: number
  myJoinDate: string
  /** For managers, the number of pending requests to join. */
  applyCount?: number
}

export const vestEnum = { MASTER: '群主', ADMIN: '管理员', MEMBER: '' } as const
export type Vest = (typeof vestEnum)[keyof typeof vestEnum]

export interface UserGroupRel {
  id: string
  userId: string
  userName: string
  avatar: string
  vest: Vest
  /** The member's rights as a bit mask (see `ruleEnum` in `IM/Group`). */
  rule: number
}

/** A category of groups. `labelList` contains its subcategories, which have no subcategories of their own. */
export interface UserGroupLabel {
  id: string
  name: string
  img: string
  groupCount: number
  labelList: UserGroupLabel[]
}

export interface UserGroupNotice extends Partial<Link> {
  id: string
  groupId: string
  noticeTitle: string
  noticeContent: string
  noticeType: number
  /** "yyyy-MM-dd HH:mm:ss" */
  createDate: string
}

/** A request to join a group. */
export interface UserGroupApply {
  id: string
  groupId: string
  userId: string
  userName: string
  userAvatar: string
  createDate: string
  status: PetitionState
  /** The member who has invited the applicant. Empty if there was no invitation. */
  inviteUserId: string
  inviteUserName: string
}

/** A post of the user that can be linked to a group. `state` is set if the post is already linked to this group. */
export interface BindNote {
  dynamicId: string
  coverImage: string
  content: string
  praiseCount: number
  starCount: number
  commentCount: number
  state: Flag
}

export const petitionStateEnum = { all: -1, pending: 0, pass: 1, reject: 2 } as const
export type PetitionState = (typeof petitionStateEnum)[keyof typeof petitionStateEnum]

/** The fields that managers can edit. The coordinates are only set if the manager has chosen a new place. */
interface Profile extends Partial<Pick<GroupDetail, 'avatar' | 'brief' | 'labelId' | 'addr'>> {
  name: string
  longitude?: number | ''
  latitude?: number | ''
}

export interface NewGroup extends Profile {
  isPublic?: boolean
  /** The ids of the first members. The user who creates the group isn't in this list. */
  userList?: string[]
}

interface Switched {
  id: string
  state?: boolean
}
const switchCall =
  (path: string, usual: boolean) =>
    ({ id, state = usual }: Switched) =>
      change<boolean | undefined>(path, { id, state: state ? '1' : '0' })

const blank = { userCount: 0 }

/** Returns the group chats that the user is a member of. */
export const fetchGroups = ({ keyword, pageNo = 1, pageSize = 10 }: Paging & { keyword?: string } = {}) =>
  rows<UserGroup>('/userGroup/myList', { keyword, pageNo, pageSize }, blank)
export const fetchGroupInfo = (id: string) => post<GroupDetail>('/userGroup/detail', { id }, { ...blank, name: '', brief: '', myRule: -1 })
/** Returns the public groups of the category `id`. Without an `id`, returns the public groups of all categories. */
export const fetchGroupsByCate = Object.assign(
  ({ keyword, id, sort, pageNo = 1, pageSize = 10 }: Paging & { keyword?: string; id?: string; sort?: GroupSort }) =>
    rows<UserGroup>('/userGroup/byLabelList', { keyword, id, sort, pageNo, pageSize }, blank),
  { sortEnum: { recom: 1, latest: 2 } } as const,
)
type GroupSort = 1 | 2

export const createGroup = ({ name, brief, avatar, labelId, isPublic = true, addr, longitude, latitude, userList }: NewGroup) =>
  change<GroupDetail>('/userGroup/create', { name, brief, avatar, labelId, isPublic: Number(isPublic), addr, longitude, latitude, userList }, blank)
export const dismissGroup = (id: string) => change('/userGroup/disband', { id })
export const quitGroup = (id: string) => change('/userGroup/quit', { id })

export const modifyGroupInfo = ({ id, name, avatar, brief, labelId, addr, longitude, latitude }: Profile & { id: string }) =>
  change('/userGroup/upInfo', { id, name, avatar, brief, labelId, addr, longitude, latitude })
export const editGroupBrief = ({ id, brief }: { id: string; brief: string }) => change('/userGroup/upBrief', { id, brief })
export const editGroupName = ({ id, name }: { id: string; name: string }) => change('/userGroup/upName', { id, name })
export const editGroupAvatar = ({ id, avatar }: { id: string; avatar: string }) => change('/userGroup/upAvatar', { groupId: id, img: avatar })
export const editGroupNotice = ({ id, notice }: { id: string; notice: string }) => change('/userGroup/upNotice', { id, notice })
export const setMaxRecentMsg = ({ id, count = 0 }: { id: string; count?: number }) => change('/userGroup/upMaxRecentMsg', { id, maxRecentMsg: count })

/** The next four functions turn a setting of a group on or off. They return true if the server has saved the change. */
export const editGroupInviteState = switchCall('/userGroup/setInvite', true)
export const editGroupInviteAuditState = switchCall('/userGroup/setInviteAudit', true)
export const editGroupAddFriendsState = switchCall('/userGroup/setAddFriend', true)
export const editGroupSilentState = switchCall('/userGroup/setSilent', false)
export const setGroupPublic = ({ id, state = true }: Switched) => change('/userGroup/upPublic', { id, state: Number(state) })

/** Returns the members of a group. `name` is a search term. If `vest` is "成员", returns only ordinary members. */
export const fetchGroupMember = ({ id, name, vest, pageNo = 1, pageSize = 10 }: Paging & { id: string; name?: string; vest?: string }) =>
  rows<UserGroupRel>('/userGroupRel/member', { id, name, vest, pageNo, pageSize })
export const addGroupMember = ({ id, inviteUserId, userList }: { id: string; inviteUserId: string; userList: string[] }) =>
  change('/userGroup/addUser', { id, inviteUserId, userList })
export const removeGroupMember = ({ id, userList }: { id: string; userList: string[] }) => change('/userGroup/delUser', { id, userList })
export const fetchFriendsInGroup = (id: string) => post('/userGroup/isHaveMyFriend', { id })
export const getMyGroupAuth = (id: string) => post('/userGroupRel/myGroupAuth', { id })
export const getMemberRole = ({ id, uid }: { id: string; uid: string }) => post('/userGroupRel/userGroupAuth', { groupId: id, userId: uid })
export const modifyRemarks = ({ gid, name }: { gid: string; name: string }) => change('/userGroupRel/upUserNote', { groupId: gid, name })

export const fetchGroupMuteList = ({ id, name = '', pageNo = 1, pageSize = 10 }: Paging & { id: string; name?: string }) =>
  rows<UserGroupRel>('/userGroupRel/silentUserList', { id, name, pageNo, pageSize })
/** Mutes (1) or unmutes (0) members. `userIds` is a list joined by ",". */
export const setGroupMuteMember = ({ id, state, userIds }: { id: string; state: 0 | 1; userIds: string }) =>
  change('/userGroup/setUserSilent', { id, state, userIds })

export const fetchGroupAdminList = (id: string) => rows<UserGroupRel>('/userGroup/adminList', { id })
export const addGroupAdmin = ({ id, userId }: { id: string; userId: string }) => change('/userGroupRel/setAdmin', { id, userId })
export const removeGroupAdmin = ({ id, userId }: { id: string; userId: string }) => change('/userGroupRel/cancelAdmin', { id, userId })

export const fetchNotices = ({ id, pageNo = 1, pageSize = 10 }: Paging & { id: string }) =>
  rows<UserGroupNotice>('/userGroupNotice/byGrpupIdList', { id, pageNo, pageSize })
/** Returns undefined if the notice was deleted. */
export const fetchNoticeDetail = (id: string) => post<UserGroupNotice | undefined>('/userGroupNotice/detail', { id })
interface WrittenNotice extends Partial<Link> {
  gid: string
  title?: string
  content: string
  type?: number
}
const noticeFields = ({ gid, title, content, type = 2, href, hrefType }: WrittenNotice) => ({
  groupId: gid, noticeTitle: title, noticeContent: content, noticeType: type, href, hrefType,
})
export const addNotice = (notice: WrittenNotice) => change<{ id: string }>('/userGroupNotice/add', noticeFields(notice))
export const modifyNotice = ({ id, ...notice }: WrittenNotice & { id: string }) => change('/userGroupNotice/update', { id, ...noticeFields(notice) })
export const removeNotice = (id: string) => change('/userGroupNotice/delete', { id })

export const joinGroup = ({ id, inviteUserId = '' }: { id: string; inviteUserId?: string }) => change('/userGroup/joinGroup', { id, inviteUserId })
/** Returns the user's state in a group: not a member (`OUT`), waiting for approval (`WAIT`), or a member (`INSIDE`). */
export const myStateInGroup = Object.assign((id: string) => post<StateInGroup>('/userGroupRel/myStatus', { id }, Number), {
  statEnum: { OUT: 0, WAIT: 1, INSIDE: 2 },
} as const)
export type StateInGroup = 0 | 1 | 2

export const addPetition = ({ groupId, inviteUserId = '' }: { groupId: string; inviteUserId?: string }) =>
  change('/userGroupApply/cardInviteAdd', { inviteUserId, groupId })
/** Withdraws the user's request to join the group. */
export const revokePetition = (groupId: string) => change('/userGroupApply/revokeApply', { id: groupId })
export const fetchPetitionCount = async ({ groupId, status }: { groupId: string; status: PetitionState }) =>
  toCount(await post('/userGroupApply/joinUserApplyCount', { groupId, status }))
export const fetchApplyCount = fetchPetitionCount
export const fetchPetitions = ({ groupId, status, pageNo = 1, pageSize = 10 }: Paging & { groupId: string; status: PetitionState }) =>
  rows<UserGroupApply>('/userGroupApply/joinUserApplyList', { groupId, status, pageNo, pageSize })
export const agreePetition = ({ id }: { id: string }) => change('/userGroupApply/allowUserJoin', { id })
export const rejectPetition = ({ id, reason }: { id: string; reason?: string }) => change('/userGroupApply/rejectUserJoin', { id, reason })

export const fetchBindNotes = ({ id, pageNo = 1, pageSize = 10 }: Paging & { id: string }) =>
  rows<BindNote>('/userGroupDynamicRel/byIdList', { id, pageNo, pageSize }, { content: '', coverImage: '', praiseCount: 0, starCount: 0, commentCount: 0 })
export const modifyNoteBind = ({ id, noteId, state }: { id: string; noteId: string; state: boolean }) =>
  change('/userGroupDynamicRel/upState', { id, dynamicId: noteId, state: Number(state) })

export const fetchGroupCategories = loadOnce(() =>
  rows<UserGroupLabel>('/userGroupLabel/treeLabel', {}, { groupCount: 0, labelList: [{ groupCount: 0, labelList: [] }] }),
)
export async function getCateById(id: string): Promise<UserGroupLabel | undefined> {
  const find = (labels: UserGroupLabel[]): UserGroupLabel | undefined => labels.flatMap((label) => [label, ...label.labelList]).find((label) => label.id === id)
  return find(await fetchGroupCategories())
}
