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

/** Checks that a user or group exists. A chat in the chat list always opens, even if its user or group was deleted. */
const exists = (records: { load: (id: string) => Promise<unknown> }) => async (id: string) =>
  id === serviceId || useChatStore().conversationMap.has(id) || Boolean(await records.load(id))

/** Checks the user's rights in a group. The stored group may be outdated, so if it doesn't grant the right, the group is loaded again. */
const hasInGroup = (right: 'isMember' | 'canManage' | 'isMaster') => async (id: string) =>
  rightsIn(await groupDB.load(id), userId())[right] || rightsIn(await groupDB.refresh(id), userId())[right]

const isInCircle = (...vests: Vest[]) => async (id: string) => {
  const role = await fetchMyRole(id)
  return Boolean(role && vests.includes(role.vest))
}

/**
 * For each audience: a function that checks whether the page may open, and the message if it may not. If the message is empty, the page says
 * that the content doesn't exist.
 */
const rules: Record<Exclude<Audience, 'user'>, [isAllowed: (id: string) => Promise<boolean>, refusal: string]> = {
  friend: [exists(userDB), ''],
  group: [exists(groupDB), ''],
  groupMember: [hasInGroup('isMember'), '只有群成员可以操作'],
  groupManager: [hasInGroup('canManage'), '只有群主和管理员可以操作'],
  groupOwner: [hasInGroup('isMaster'), '只有群主可以操作'],
  circleManager: [isInCircle(vestEnum.master, vestEnum.admin), '只有圈主和管理员可以操作'],
  circleOwner: [isInCircle(vestEnum.master), '只有圈主可以操作'],
}

/**
 * Checks whether the user may open a page. If so, returns undefined. Otherwise returns a component that is shown instead of the page and
 * explains the reason.
 */
export async function refusalOf(audience: Exclude<Audience, 'user'>, id: string): Promise<Component | undefined> {
  const [isAllowed, refusal] = rules[audience]
  try {
    return (await isAllowed(id)) ? undefined : messagePage(refusal)
  } catch (error) {
    // After a temporary error, such as a lost connection, the page still opens.
    return isGone(error) ? messagePage(id ? reasonOf(error) : '') : undefined
  }
}

function messagePage(reason: string): Component {
  return () => [h(CuCustom), h(LoadState, { record: { isGone: true, hasFailed: false, reason, load: () => {} } })]
}
