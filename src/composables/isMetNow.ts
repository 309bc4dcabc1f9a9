import { stillHere, topLayer } from '@/platform/layers'
import { useUserStore } from '@/store/modules/user'
import { useAction } from './useAction'

/**
 * Returns whether the user meets a condition, for example whether they have enough cans. `isMet` checks this with the data that the app has
 * already loaded. If this data says no, it may be outdated. So `load` loads it again, before `refuse` tells the user that they can't go on.
 */
export async function isMetNow(isMet: () => boolean, refuse: () => unknown, load: () => unknown = useUserStore().fetchUserInfo): Promise<boolean> {
  if (isMet()) return true
  const [isHere, layer] = [stillHere(), topLayer()]
  const isLoaded = await useAction().run(async () => void (await load()), { loading: '' })
  // The user may have closed the sheet in which they have tapped.
  if (!isLoaded || !isHere() || topLayer() !== layer) return false
  if (isMet()) return true
  await refuse()
  return false
}
