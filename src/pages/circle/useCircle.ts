import { computed, markRaw, reactive, shallowRef } from 'vue'
import type { ArticleInfo } from '@/api/article'
import { fetchMyRole, getCircleInfo, postEnum, ruleEnum, vestEnum, type CircleInfo, type CirclePost, type CircleRole, type CircleRow } from '@/api/circle'
import type { Paged } from '@/composables/usePagedList'
import { useCircleJoin } from '@/composables/useCircleJoin'
import { useRecord, type Loaded } from '@/composables/useRecord'
import { onShow, useOpener } from '@/platform/page'

export type Circle = ReturnType<typeof useCircle>

/** Loads a circle for its page, together with the viewer's role and rights. */
export function useCircle(id: string) {
  const record: Loaded<{ info: CircleInfo; role?: CircleRole } | undefined> = useRecord(async () => {
    const info = await getCircleInfo(id)
    const role = info?.isJoin ? await fetchMyRole(id).catch(() => record.value?.role) : undefined
    return info && { info, role }
  })
  const info = computed(() => record.value?.info)
  const role = computed(() => record.value?.role)
  // When a viewer who isn't a member returns to the page, the circle is loaded again: a manager may have accepted their request to join.
  onShow(() => info.value && !info.value.isJoin && record.load())

  /** The circle's data from the previous page, shown until the circle itself is loaded. */
  const card = shallowRef<Partial<CircleRow>>({})
  useOpener<'pages/circle/detail'>().on('card', (row) => (card.value = row))

  const { action: joining, join, quit } = useCircleJoin(record, () => info.value)

  /** The lists of posts and articles in all tabs of the page. `forget` needs them all: a post that a manager hides must disappear from each list. */
  const feeds = markRaw(new Set<Pick<Paged<CirclePost | ArticleInfo>, 'list' | 'remove'>>())
  function forget(itemId: string) {
    for (const feed of feeds) feed.remove(itemId)
  }

  return reactive({
    id, record, info, joining, join, quit, feeds, forget,
    name: computed(() => info.value?.circleName ?? card.value.circleName ?? ''),
    cover: computed(() => info.value?.coverImage ?? card.value.coverImage ?? ''),
    /** The circle's description, or a standard text if the circle has no description. */
    brief: computed(() => info.value && (info.value.brief || welcomeTo(info.value.circleName))),
    /** True if the viewer is the owner or an administrator. */
    isRun: computed(() => role.value?.vest === vestEnum.master || role.value?.vest === vestEnum.admin),
    mayPost: computed(() => info.value?.isJoin || info.value?.noteRule === postEnum.public),
    may: (rule: keyof typeof ruleEnum) => Boolean((role.value?.rule ?? 0) & ruleEnum[rule]),
  })
}

function welcomeTo(name: string): string {
  return `${name}圈子欢迎你~发布内容并打上"${name}"标签就能出现在圈子里哦~`
}
