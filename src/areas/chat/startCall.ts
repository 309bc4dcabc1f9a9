import { ConversationType } from '@/api/conversationType'
import { msgTypes } from '@/IM'
import { toast } from '@/platform/notices'
import { openPage } from '@/platform/pageStack'
import { canCall, systemInfo } from '@/platform/system'
import { useChatStore } from '@/store/modules/chat'
import { guid } from '@/utils/guid'
import { obtainPermission, type Permission } from '@/utils/permission'

/** What a call asks the user for. An iPhone asks by itself. */
export function permissionsFor(isAudio: boolean): Permission[] {
  if (systemInfo.platform === 'ios') return []
  return isAudio ? ['android.permission.RECORD_AUDIO'] : ['android.permission.RECORD_AUDIO', 'android.permission.CAMERA']
}

/**
 * Calls somebody from their room, where the record of the call stands at once. The room has checked the phone number, and runs
 * both of its entries in one `useAction`.
 */
export async function startCall(peerId: string, isAudio: boolean): Promise<void> {
  const chat = useChatStore()
  if (chat.channel) return
  if (!canCall()) return toast('当前浏览器不支持通话')
  for (const permission of permissionsFor(isAudio)) if (!(await obtainPermission(permission))) return
  // Somebody may have called while the questions stood open.
  if (chat.channel) return

  const [content, type] = isAudio ? (['[语音通话]', 'voice'] as const) : (['[视频通话]', 'video'] as const)
  const msg = chat.writeMessage({ id: peerId, type: ConversationType.Single }, { msgType: msgTypes.CALL, content, extras: { type, duration: 0 } })
  chat.setChannel({ channelId: guid(), isAudio, msg, userId: peerId })
  openPage('chatSub/room/call', { to: peerId })
}
