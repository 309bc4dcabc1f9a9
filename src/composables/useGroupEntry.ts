import { computed, shallowReactive, shallowRef, watch } from 'vue'
import { ConversationType } from '@/api/conversationType'
import { addPetition, joinGroup, myStateInGroup, revokePetition, type StateInGroup } from '@/api/group'
import { groupDB, userDB } from '@/IM/dataCenter'
import { hasAuth, ruleEnum, type Group } from '@/IM/Group'
import { informOf, type Person } from '@/IM/inform'
import type { User } from '@/IM/User'
import { showModal, type ModalQuestion } from '@/platform/dialogs'
import { stillHere } from '@/platform/layers'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import { delay } from '@/utils/delay'
import { mobileInter } from './boundPhone'
import { tellElsewhere } from './leavePage'
import { useAction } from './useAction'

const { OUT, WAIT, INSIDE } = myStateInGroup.statEnum

interface Entry {
  group: Group
  /** The person who has invited the user. */
  referrer?: Person
  state: StateInGroup
  action: ReturnType<typeof useAction>
}

/**
 * The button that lets the user join a group or open its chat. `close` is called when the user has sent a request to join the shown group,
 * and when the chat is opened.
 */
export function useGroupEntry(close = () => {}) {
  const user = useUserStore()
  const entry = shallowRef<Entry>()
  const owner = shallowRef<User>()

  /** Shows the cached record of a group at once, and loads the record again. */
  function show(id: string, referrer?: Person) {
    const record = groupDB.refresh(id)
    const group = groupDB.get(id)
    const isMember = Boolean(group.userId) && hasAuth(group.rule, ruleEnum.not)
    entry.value = shallowReactive({ group, referrer, state: isMember ? INSIDE : OUT, action: useAction() })
    return record
  }

  watch([entry, () => user.userId], async ([shown, userId]) => {
    if (!shown || !userId) return
    const before = shown.state
    const state = await myStateInGroup(shown.group.id).catch(() => before)
    // If the state has changed meanwhile, for example because the user has joined, the response is outdated.
    if (shown.state === before) shown.state = state
  })
  watch(
    () => entry.value?.group.userId,
    (ownerId) => (owner.value = ownerId ? userDB.get(ownerId) : undefined),
  )

  /** The text and the action of the button for each relation between the user and the group. */
  const ways = {
    join: { text: '加入群聊', take: join },
    ask: { text: '加入群聊', take: ask },
    wait: { text: '申请中', take: takeBack },
    talk: { text: '立即聊天', take: talk },
  }
  function wayOf({ state, group }: Entry): keyof typeof ways {
    if (state === INSIDE) return 'talk'
    if (!group.isInviteAuth) return 'join'
    return state === WAIT ? 'wait' : 'ask'
  }
  const way = computed(() => (entry.value ? wayOf(entry.value) : 'join'))

  async function enter() {
    user.loginGuard()
    const shown = entry.value
    if (!shown) return
    const isHere = stillHere()
    // The group's record must be loaded first, because it shows whether joining needs an approval.
    const isKnown = shown.group.userId || (await shown.action.run(() => groupDB.refresh(shown.group.id)))
    if (isKnown) await ways[wayOf(shown)].take(shown, isHere)
  }

  async function join(shown: Entry, isHere: () => boolean) {
    const { id } = shown.group
    const referrer = referrerOf(shown)
    if (!mobileInter() || !(await shown.action.run(() => joinGroup({ id, inviteUserId: referrer?.userId })))) return
    shown.state = INSIDE
    tell(shown, isHere, { content: '入群成功', confirmText: '我知道了' })
    groupDB.refresh(id).catch(() => {})
    await announce(id, referrer)
  }

  async function ask(shown: Entry, isHere: () => boolean) {
    const wish = { groupId: shown.group.id, inviteUserId: referrerOf(shown)?.userId }
    if (!mobileInter() || !(await shown.action.run(() => addPetition(wish)))) return
    shown.state = WAIT
    if (shown === entry.value) close()
    tell(shown, isHere, { title: '申请已成功发送', content: '群主或管理员"同意"后可直接进群', confirmText: '我知道了' })
  }

  async function takeBack(shown: Entry, isHere: () => boolean) {
    if (!isHere() || !(await showModal({ content: '申请正在审核中，确认要撤回申请吗?', confirmText: '撤回申请' }))) return
    const isStillHere = stillHere()
    if (!(await shown.action.run(() => revokePetition(shown.group.id)))) return
    shown.state = OUT
    await delay(300)
    tell(shown, isStillHere, { content: '进群申请已撤回', confirmText: '知道了' })
  }

  /** Shows the result of an action. If the user has moved on, for example to another page, the message also contains the group's name. */
  function tell(shown: Entry, isHere: () => boolean, news: ModalQuestion) {
    if (isHere() && shown.group === entry.value?.group) void showModal({ ...news, hasCancel: false })
    else tellElsewhere(`${shown.group.name}：${news.title ?? news.content}`)
  }

  function talk({ group: { id } }: Entry, isHere: () => boolean) {
    if (!isHere()) return
    openPage('chatSub/room/multi', { id })
    close()
  }

  /** Returns the person who has invited the user. The user's own invitation link doesn't count. */
  const referrerOf = ({ referrer }: Entry) => (referrer?.userId && referrer.userId !== user.userId ? referrer : undefined)

  /** Sends a message about the new member to the group. */
  async function announce(groupId: string, referrer?: Person) {
    const me = { userId: user.userId, userName: user.userInfo.userName }
    try {
      const invited = referrer ? [referrer.userName ? referrer : await userDB.refresh(referrer.userId), '邀请'] : []
      // If the app has just started, the chat store may not be loaded yet, so it is imported here.
      const { useChatStore } = await import('@/store/modules/chat')
      useChatStore().sendMessage({ id: groupId, type: ConversationType.Group }, informOf(...invited, me, '加入了群聊'))
    } catch (error) {
      console.error('The group was not told of its new member', error)
    }
  }

  return { entry, owner, show, enter, way, text: computed(() => ways[way.value].text) }
}
