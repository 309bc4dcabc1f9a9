import { stillHere } from '@/platform/layers'
import { useUserStore } from '@/store/modules/user'
import { useAction } from './useAction'

/**
 * Returns whether the user meets a condition, for example whether they have enough cans. `isMet` checks this with the data that the app has
 * already loaded. If this data says no, it may be outdated. So `load` loads it again, before `refuse` tells the user that they can't go on.
 */
export async function isMetNow(isMet: () => boolean, refuse: () => unknown, load: () => unknown = useUserStore().fetchUserInfo): Promise<boolean> {
  if (isMet()) return true
  const isHere = stillHere()
  const isLoaded = await useAction().run(async () => void (await load()), { loading: '' })
  if (!isLoaded || !isHere()) return false
  if (isMet()) return true
  await refuse()
  return false
}
