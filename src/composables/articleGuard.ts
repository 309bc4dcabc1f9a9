import { t } from '@/i18n'
import { openFetched } from '@/platform/layers'
import { useUserStore } from '@/store/modules/user'
import { toLeve } from '@/utils/counts'
import { isMetNow } from './isMetNow'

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
export const mayWriteArticle = () =>
  isMetNow(
    () => requirements().every(({ check }) => check),
    () => openFetched(import('@/components/ArticleRequirements.vue'), { list: requirements() }),
  )
