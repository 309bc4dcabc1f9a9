import { h, type Component } from 'vue'
import { fetchMyRole, vestEnum, type Vest } from '@/api/circle'
import CuCustom from '@/components/CuCustom.vue'
import LoadState from '@/components/LoadState.vue'
import { serviceId } from '@/config'
import { groupDB, userDB } from '@/IM/dataCenter'
import { rightsIn } from '@/IM/Group'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'
import { isGone } from '@/utils/ajax'
import { reasonOf } from '@/utils/reasonOf'
import type { Audience } from './routes'

const userId = () => useUserStore().userId

/** Whether this person or group exists. A chat with one that has gone can still be read. */
const exists = (records: { load: (id: string) => Promise<unknown> }) => async (id: string) =>
  id === serviceId || useChatStore().conversationMap.has(id) || Boolean(await records.load(id))

/** The right may be newer than what the app knows of the group, so a refusal is checked with the server. */
const hasInGroup = (right: 'isMember' | 'canManage' | 'isMaster') => async (id: string) =>
  rightsIn(await groupDB.load(id), userId())[right] || rightsIn(await groupDB.refresh(id), userId())[right]

const isInCircle = (...vests: Vest[]) => async (id: string) => {
  const role = await fetchMyRole(id)
  return Boolean(role && vests.includes(role.vest))
}

/** Who is let in, and what everybody else reads. */
const rules: Record<Exclude<Audience, 'user'>, [isAllowed: (id: string) => Promise<boolean>, refusal: string]> = {
  friend: [exists(userDB), ''],
  group: [exists(groupDB), ''],
  groupMember: [hasInGroup('isMember'), '只有群成员可以操作'],
  groupManager: [hasInGroup('canManage'), '只有群主和管理员可以操作'],
  groupOwner: [hasInGroup('isMaster'), '只有群主可以操作'],
  circleManager: [isInCircle(vestEnum.master, vestEnum.admin), '只有圈主和管理员可以操作'],
  circleOwner: [isInCircle(vestEnum.master), '只有圈主可以操作'],
}

/** What the user sees in place of a page that isn't for them, or that is about something that doesn't exist. */
export async function refusalOf(audience: Exclude<Audience, 'user'>, id: string): Promise<Component | undefined> {
  const [isAllowed, refusal] = rules[audience]
  try {
    return (await isAllowed(id)) ? undefined : messagePage(refusal)
  } catch (error) {
    // Without an answer the page itself says what is wrong.
    return isGone(error) ? messagePage(id ? reasonOf(error) : '') : undefined
  }
}

function messagePage(reason: string): Component {
  return () => [h(CuCustom), h(LoadState, { record: { isGone: true, hasFailed: false, reason, load: () => {} } })]
}
