import { ConversationType } from '@/api/conversationType'
import { createGroup, type NewGroup } from '@/api/group'
import { groupDB } from '@/IM/dataCenter'
import { origin2Ins } from '@/IM/Group'
import { useChatStore } from '@/store/modules/chat'
import { isRefusal } from '@/utils/reasonOf'

/**
 * The server's error code if some of the chosen people aren't the user's friends. The error message then contains only their names, so the
 * app completes the sentence.
 */
const strangers = '10022'

export function sayWhoIsNoFriend(error: unknown): never {
  if (isRefusal(error, strangers) && error.message) error.message += '，不是你的好友'
  throw error
}

/** Creates a group, adds it to the chat list and returns its id. */
export async function foundGroup(group: NewGroup): Promise<string> {
  const made = await createGroup(group).catch(sayWhoIsNoFriend)
  const { id, name, avatar } = made
  try {
    groupDB.set(id, origin2Ins(made))
    useChatStore().setConversation({ id, type: ConversationType.Group, name, avatar, lastTime: Date.now() })
  } catch (error) {
    // The server has already created the group, so the error is only logged. If this function threw it, the user would try again and create
    // a second group.
    console.error('A new group is missing among the chats', error)
  }
  return id
}
