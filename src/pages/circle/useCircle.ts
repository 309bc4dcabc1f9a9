import { computed, markRaw, reactive, shallowRef } from 'vue'
import type { ArticleInfo } from '@/api/article'
import { fetchMyRole, getCircleInfo, postEnum, ruleEnum, vestEnum, type CircleInfo, type CirclePost, type CircleRole, type CircleRow } from '@/api/circle'
import type { Paged } from '@/composables/usePagedList'
import { useCircleJoin } from '@/composables/useCircleJoin'
import { useRecord, type Loaded } from '@/composables/useRecord'
import { onShow, useOpener } from '@/platform/page'

export type Circle = ReturnType<typeof useCircle>

/** A circle as its page shows it, and what the viewer may do there. */
export function useCircle(id: string) {
  const record: Loaded<{ info: CircleInfo; role?: CircleRole } | undefined> = useRecord(async () => {
    const info = await getCircleInfo(id)
    const role = info?.isJoin ? await fetchMyRole(id).catch(() => record.value?.role) : undefined
    return info && { info, role }
  })
  const info = computed(() => record.value?.info)
  const role = computed(() => record.value?.role)
  // Those who run it may have let the viewer in meanwhile.
  onShow(() => info.value && !info.value.isJoin && record.load())

  /** What the page before has shown of it already. */
  const card = shallowRef<Partial<CircleRow>>({})
  useOpener<'pages/circle/detail'>().on('card', (row) => (card.value = row))

  const { action: joining, join, quit } = useCircleJoin(record, () => info.value)

  /** Every feed on the page, so that what goes is gone from all of them. */
  const feeds = markRaw(new Set<Pick<Paged<CirclePost | ArticleInfo>, 'list' | 'remove'>>())
  function forget(itemId: string) {
    for (const feed of feeds) feed.remove(itemId)
  }

  return reactive({
    id, record, info, joining, join, quit, feeds, forget,
    name: computed(() => info.value?.circleName ?? card.value.circleName ?? ''),
    cover: computed(() => info.value?.coverImage ?? card.value.coverImage ?? ''),
    /** What it says about itself. */
    brief: computed(() => info.value && (info.value.brief || welcomeTo(info.value.circleName))),
    /** The viewer is its owner or an administrator. */
    isRun: computed(() => role.value?.vest === vestEnum.master || role.value?.vest === vestEnum.admin),
    mayPost: computed(() => info.value?.isJoin || info.value?.noteRule === postEnum.public),
    may: (rule: keyof typeof ruleEnum) => Boolean((role.value?.rule ?? 0) & ruleEnum[rule]),
  })
}

function welcomeTo(name: string): string {
  return `${name}圈子欢迎你~发布内容并打上"${name}"标签就能出现在圈子里哦~`
}
