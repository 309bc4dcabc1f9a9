import { locked } from '@/utils/locked'
import { change, post } from './mainAjax'

/** A decorative frame around an avatar. */
export interface Pendant {
  id: string
  name: string
  iconUrl: string
}

export interface PendantCatalogue {
  headTypes: { id: string; name: string }[]
  /** The pendants of each type, by the id of the type. Some types may be missing. */
  typeHeadList: Partial<Record<string, Pendant[]>>
}

export const getPendants = () => post<PendantCatalogue>('/userAvatarPendent/groupList', {}, { headTypes: [] })
/** Saves the user's avatar and pendant. Fields that are left out stay unchanged. An empty `pendentUrl` removes the pendant. */
export const savePendant = locked((look: { avatarUrl?: string; pendentUrl?: string }) => change('/user/upAvatarPendent', look))
