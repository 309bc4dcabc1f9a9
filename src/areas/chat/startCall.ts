import { ConversationType } from '@/api/conversationType'
import { msgTypes } from '@/IM'
import { toast } from '@/platform/notices'
import { openPage } from '@/platform/pageStack'
import { canCall, systemInfo } from '@/platform/system'
import { useChatStore } from '@/store/modules/chat'
import { guid } from '@/utils/guid'
import { obtainPermission, type Permission } from '@/utils/permission'

/**
 * Returns the permissions to request before a call. The list is empty on iPhones, because the browser itself asks there as soon as the call
 * begins.
 */
export function permissionsFor(isAudio: boolean): Permission[] {
  if (systemInfo.platform === 'ios') return []
  return isAudio ? ['android.permission.RECORD_AUDIO'] : ['android.permission.RECORD_AUDIO', 'android.permission.CAMERA']
}

/**
 * Starts a call: adds a message about the call to the chat and opens the call page. Before this, check with `mobileInter` that the user may
 * make calls. Call this function through `useAction`, which ignores a second tap while a permission prompt is open.
 */
export async function startCall(peerId: string, isAudio: boolean): Promise<void> {
  const chat = useChatStore()
  if (chat.channel) return
  if (!canCall()) return toast('当前浏览器不支持通话')
  for (const permission of permissionsFor(isAudio)) if (!(await obtainPermission(permission))) return
  // While the permission prompts were open, another user may have called. In this case, the user's own call isn't started.
  if (chat.channel) return

  const [content, type] = isAudio ? (['[语音通话]', 'voice'] as const) : (['[视频通话]', 'video'] as const)
  const msg = chat.writeMessage({ id: peerId, type: ConversationType.Single }, { msgType: msgTypes.CALL, content, extras: { type, duration: 0 } })
  chat.setChannel({ channelId: guid(), isAudio, msg, userId: peerId })
  openPage('chatSub/room/call', { to: peerId })
}
