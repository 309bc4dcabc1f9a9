import { groupApplies } from '../records/groupApplies.ts'
import { groupNotices as noticeTable } from '../records/groupNotices.ts'
import { groups, newGroup } from '../records/groups.ts'
import { posts, postsOf } from '../records/posts.ts'
import { picture } from './album.ts'
import { between, day, present, shuffled } from './chance.ts'
import { talks } from './chats.ts'
import { crowdIds, seedCrowd } from './crowd.ts'
import { groupChats, groupNotices, type GroupChat } from './groupChats.ts'
import { idOf, userIdOf } from './ids.ts'
import { names, type Name } from './names.ts'

const hour = 3600

/** Creates the group chats. The latest public post of a group's owner links to the group. */
export function seedGroups(): void {
  seedCrowd()
  for (const chat of groupChats) {
    // The largest group contains all users from `names.ts`.
    const members = chat.crowd === crowdIds.length ? names : shuffled(names).slice(0, between(12, 34))
    found(chat, members, present - between(100, 300) * day)
    const [latest] = postsOf(userIdOf(chat.owner))
    if (latest) posts.put({ ...latest, groupId: idOf('userGroup', chat.name) })
  }
  tellNotices()
}

function found(chat: GroupChat, members: readonly Name[], createDate: number): void {
  const { name, owner, avatar, label, brief, addr, admins = [], muted = [], asking = [] } = chat
  const known = [owner, ...admins, ...muted, ...members].filter((member) => !asking.includes(member)).map(userIdOf)
  const id = idOf('userGroup', name)
  groups.put(
    newGroup({
      id, name, avatar: picture(avatar).mediaUrl, brief, addr, labelId: idOf('groupLabel', label), isInviteAuth: asking.length ? '1' : '0',
      userId: userIdOf(owner), userIds: [...new Set(known), ...crowdIds.slice(0, chat.crowd ?? 0)], createDate,
      adminIds: admins.map(userIdOf), mutedIds: muted.map(userIdOf),
    }),
  )
  for (const [place, who] of asking.entries()) {
    const inviteUserId = place % 2 ? userIdOf(owner) : ''
    groupApplies.put({ id: idOf('groupApply', `${name} ${who}`), groupId: id, userId: userIdOf(who), inviteUserId, status: 0, createDate: present - (asking.length - place) * 5 * hour })
  }
}

/** Creates the announcements of the groups, including the announcements that are messages in `chats.ts`. */
function tellNotices(): void {
  const inTalks = talks.flatMap(({ between: where, ago, lines }) =>
    lines.flatMap(([, what]) => (typeof what === 'object' && 'notice' in what ? [[String(where), ago / 24, what.notice] as const] : [])),
  )
  for (const [group, daysAgo, noticeContent] of [...groupNotices, ...inTalks]) {
    const groupId = idOf('userGroup', group)
    noticeTable.put({ id: idOf('groupNotice', noticeContent), groupId, noticeTitle: '', noticeContent, noticeType: 2, createDate: present - daysAgo * day - hour })
  }
}
