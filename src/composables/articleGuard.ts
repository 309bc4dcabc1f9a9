import { t } from '@/i18n'
import { openFetched, stillHere } from '@/platform/layers'
import { useUserStore } from '@/store/modules/user'
import { toLeve } from '@/utils/counts'

export interface Requirement {
  text: string
  check: boolean
}

/** Returns the conditions for writing articles, and whether the user meets each of them. */
function requirements(): Requirement[] {
  const { charm, praiseCount = 0, mobile } = useUserStore().userInfo
  return [
    { text: t('release.lvCondition'), check: toLeve(charm) >= 3 },
    { text: t('release.likeCondition'), check: praiseCount >= 200 },
    { text: t('release.mobileCondition'), check: Boolean(mobile) },
  ]
}

/** Returns whether the user may write articles. If not, shows them the conditions. */
export async function mayWriteArticle(): Promise<boolean> {
  const isMet = () => requirements().every(({ check }) => check)
  if (isMet()) return true
  // The user may have reached the level or the number of likes since their data was loaded.
  const isHere = stillHere()
  await useUserStore().fetchUserInfo().catch(() => {})
  if (!isHere()) return false
  if (isMet()) return true
  await openFetched(import('@/components/ArticleRequirements.vue'), { list: requirements() })
  return false
}
