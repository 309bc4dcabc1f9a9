import type { fetchGroupsByCate, GroupDetail, UserGroup, UserGroupRel } from '../../../src/api/group.ts'
import { page, refuse, refuseUnless, type Call, type Family, type Input } from '../../family.ts'
import { hideChat } from '../../records/chats.ts'
import { canManage, groupDetailOf, groupRowOf, groups, memberOf, newGroup, publicGroups, ruleOf, type Group } from '../../records/groups.ts'
import { bringIn, groupFor, groupOf, refuseStrangers, takeOut } from '../../records/members.ts'
import { userOf } from '../../records/users.ts'
import { madeBefore } from '../../repeats.ts'
import { groupLabels, labelNameOf } from '../../seed/groupLabels.ts'
import { newGuid } from '../../tables.ts'
import { now } from '../../times.ts'

const longest = { name: 24, brief: 100 }
const latest: typeof fetchGroupsByCate.sortEnum.latest = 2
/** The minimum time between two changes of a group's location, in seconds. */
const placeRest = 30 * 24 * 3600

export default {
  myList({ input, userId }): UserGroup[] {
    const keyword = input.text('keyword').toLowerCase()
    const own = groups.all().filter(({ name, userIds, isDelete }) => isDelete !== '1' && userIds.includes(userId) && name.toLowerCase().includes(keyword))
    return page(own, input).map(groupRowOf)
  },

  /** Finds public groups. The keyword is a group's id or a part of its name. */
  byLabelList({ input }): UserGroup[] {
    const [keyword, label] = [input.text('keyword').trim().toLowerCase(), input.text('id')]
    const labels = [label, ...(groupLabels.find(({ id }) => id === label)?.below.map(({ id }) => id) ?? [])]
    const found = publicGroups().filter(({ id, name, labelId = '' }) => (id === keyword || name.toLowerCase().includes(keyword)) && (!label || labels.includes(labelId)))
    const isLatest = input.number('sort') === latest
    return page(found.reverse().sort((one, other) => (isLatest ? other.createDate - one.createDate : other.userIds.length - one.userIds.length)), input).map(groupRowOf)
  },

  detail: ({ input, visitorId }): GroupDetail => groupDetailOf(groupOf(input.text('id')), visitorId),
  adminList({ input, userId }): UserGroupRel[] {
    const group = groupFor('manager', input.text('id'), userId)
    return group.adminIds.map((id) => memberOf(group, id))
  },

  /** A group without a picture gets its owner's avatar. */
  create({ input, userId }): GroupDetail {
    const friends = input.texts('userList').map((id) => userOf(id).userId)
    refuseStrangers(userId, friends)
    const { avatar = userOf(userId).avatarUrl, ...profile } = profileIn(input)
    const [isPublic, isDelete] = [input.number('isPublic') ? '1' : '0', '0'] as const
    const told = { userId, userIds: [...new Set([userId, ...friends])], ...profile, avatar, ...placeIn(input), isPublic, isDelete }
    const known = madeBefore(groups.all(), told)
    if (known) return groupDetailOf(known, userId)
    const group = groups.put(newGroup({ ...told, id: newGuid(), userIds: [], createDate: now() }))
    bringIn(group, told.userIds)
    return groupDetailOf(groupOf(group.id), userId)
  },

  upInfo({ input, userId }): void {
    const group = groupFor('manager', input.text('id'), userId)
    const hasMoved = input.text('addr') !== (group.addr ?? '')
    refuseUnless(!hasMoved || now() - (group.placeDate ?? 0) > placeRest, '地区30天内只可修改一次')
    groups.put({ ...group, ...profileIn(input, group.avatar), ...(hasMoved && { ...placeIn(input), placeDate: now() }) })
  },
  upPublic: (call): void => void groups.put({ ...groupFor('owner', call.input.text('id'), call.userId), isPublic: stateIn(call) }),
  setInvite: (call): boolean => change(call, { isInvite: stateIn(call) }),
  setInviteAudit: (call): boolean => change(call, { isInviteAuth: stateIn(call) }),
  setSilent: (call): boolean => change(call, { isSilent: stateIn(call) }),

  /** Dissolves a group. Its members can still read the messages. */
  disband({ input, userId }): void {
    const { id, userId: owner, isDelete } = groupOf(input.text('id'))
    const isOver = isDelete === '1' && owner === userId
    if (!isOver) groups.put({ ...groupFor('owner', id, userId), isDelete: '1' })
    hideChat({ userId, id, type: '群' })
  },
  /** Leaves a group and removes the chat from the user's list. If the user has already left or the group was dissolved, only removes the chat. */
  quit({ input, userId }): void {
    const group = groupOf(input.text('id'))
    if (ruleOf(group, userId) >= 0) {
      refuseUnless(group.userId !== userId, '群主不能退出群聊')
      takeOut(group, [userId])
    }
    hideChat({ userId, id: group.id, type: '群' })
  },

  joinGroup({ input, userId }): void {
    const group = groupOf(input.text('id'))
    refuseUnless(group.isDelete !== '1', '聊天群已解散')
    refuseUnless(group.isInviteAuth !== '1' || group.userIds.includes(userId), '加入该群需要管理员同意')
    refuseUnless(userOf(userId).mobile, '请先绑定手机号')
    bringIn(group, [userId])
  },
  addUser({ input, userId }): void {
    const group = groupFor('member', input.text('id'), userId)
    const mayInvite = group.isInvite === '1' && group.isInviteAuth !== '1'
    refuseUnless(mayInvite || canManage(group, userId), '只有群主和管理员可以添加成员')
    const friends = input.texts('userList').map((id) => userOf(id).userId)
    refuseStrangers(userId, friends)
    bringIn(group, friends)
  },
  delUser({ input, userId }): void {
    const group = groupFor('manager', input.text('id'), userId)
    takeOut(group, ordinary(group, input.texts('userList')))
  },
  setUserSilent({ input, userId }): void {
    const group = groupFor('manager', input.text('id'), userId)
    const userIds = ordinary(group, input.texts('userIds'))
    const others = group.mutedIds.filter((id) => !userIds.includes(id))
    groups.put({ ...group, mutedIds: input.number('state') ? [...others, ...userIds] : others })
  },
} satisfies Family

function profileIn(input: Input, avatar?: string): Pick<Group, 'name' | 'brief' | 'labelId'> & { avatar?: string } {
  const [name, brief, labelId] = [input.text('name').trim(), input.text('brief'), input.text('labelId')]
  refuseUnless(name && [...name].length <= longest.name, `群名称为1到${longest.name}个字`)
  refuseUnless([...brief].length <= longest.brief, `群介绍最多${longest.brief}个字`)
  refuseUnless(!labelId || labelNameOf(labelId), '该群类型不存在')
  return { name, brief, labelId, avatar: input.text('avatar') || avatar }
}

/** Reads a group's location. If the address is empty, ignores the coordinates. */
function placeIn(input: Input): Pick<Group, 'addr' | 'longitude' | 'latitude'> {
  const addr = input.text('addr')
  return { addr, ...(addr && { longitude: input.number('longitude'), latitude: input.number('latitude') }) }
}

const stateIn = ({ input }: Call): '0' | '1' => (input.number('state') ? '1' : '0')

function change({ input, userId }: Call, fields: Partial<Group>): boolean {
  groups.put({ ...groupFor('manager', input.text('id'), userId), ...fields })
  return true
}

/** Returns those of the given users who are members. Throws a `Refusal` if one of the users is the owner or an administrator. */
function ordinary(group: Readonly<Group>, userIds: string[]): string[] {
  return userIds.every((id) => !canManage(group, id)) ? userIds.filter((id) => group.userIds.includes(id)) : refuse('不能对群主和管理员这样做')
}
