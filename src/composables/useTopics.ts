import { reactive, ref } from 'vue'
import type { TopicInfo } from '@/api/topic'
import { t } from '@/i18n'
import { openFetched } from '@/platform/layers'
import { toast } from '@/platform/notices'

const maxTopics = 3

/** The topics of a post or an article that is being written. */
export function useTopics() {
  const list = ref<TopicInfo[]>([])

  async function choose() {
    if (list.value.length >= maxTopics) return toast(t('release.maxTopic', { max: maxTopics }))
    const picked = await openFetched<TopicInfo>(import('@/components/TopicPicker.vue'))
    if (picked) list.value = [...list.value.filter(({ topicId }) => topicId !== picked.topicId), picked]
  }

  function remove(place: number) {
    list.value = list.value.filter((_, index) => index !== place)
  }

  return reactive({ list, choose, remove })
}
