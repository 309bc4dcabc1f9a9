import { locked } from '@/utils/locked'
import { change, post } from './mainAjax'

/** A picture around an avatar. */
export interface Pendant {
  id: string
  name: string
  iconUrl: string
}

export interface PendantCatalogue {
  headTypes: { id: string; name: string }[]
  /** The pendants of each type, by its id; a type may be missing. */
  typeHeadList: Partial<Record<string, Pendant[]>>
}

export const getPendants = () => post<PendantCatalogue>('/userAvatarPendent/groupList', {}, { headTypes: [] })
/** What isn't given stays as it is; an empty `pendentUrl` takes the pendant off. */
export const savePendant = locked((look: { avatarUrl?: string; pendentUrl?: string }) => change('/user/upAvatarPendent', look))
