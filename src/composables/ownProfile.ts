import { savePendant } from '@/api/pendant'
import { saveUserInfo, setMyAvatar, setMyNickname, type UserInfo } from '@/api/user'
import { useUserStore } from '@/store/modules/user'
import { withoutSession } from '@/utils/openLogin'
import { createQueue } from '@/utils/queue'
import { useSavedPicture } from './useSavedPicture'

type Change = Partial<Pick<UserInfo, 'avatarUrl' | 'pendent' | 'userName' | 'sex' | 'profiles'>>

const inTurn = createQueue(1)

/**
 * Changes the user's profile, one change at a time. Some requests contain the whole profile, so parallel changes could restore an old name
 * or picture.
 */
export function saveProfile(change: Change): Promise<void> {
  const user = useUserStore()
  const { userId } = user
  return inTurn(async () => {
    if (user.userId !== userId) throw withoutSession('登录状态已变化')
    const { avatarUrl, pendent, userName } = change
    if (avatarUrl !== undefined) await setMyAvatar(avatarUrl)
    else if (pendent !== undefined) await savePendant({ pendentUrl: pendent })
    else if (userName !== undefined) await setMyNickname(userName)
    // This request contains the whole profile, so the app first loads the latest one. Otherwise, old values could overwrite newer ones.
    else await saveUserInfo({ ...(await user.fetchUserInfo()).userInfo, ...change })
    user.mixUser(change)
  })
}

/** The user's profile picture. A new picture is saved right after its upload. */
export const useOwnAvatar = (failureText: string) => useSavedPicture({ kind: 'user', width: 600, failureText, save: (avatarUrl) => saveProfile({ avatarUrl }) })
