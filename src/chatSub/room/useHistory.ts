import { computed, shallowReactive, shallowRef } from 'vue'
import { searchHistory, untilNow, type ImMessageLog } from '@/api/session'
import { toMessage } from '@/areas/chat/RecordRow.vue'
import type { BizType } from '@/IM/conversationType'

const pageSize = 15

/** The records of a chat around one message, which grow to both sides. */
export function useHistory({ id, chatType }: { id: string; chatType: BizType }) {
  const logs = shallowRef<ImMessageLog[]>([])
  const ago = shallowReactive({ time: 0, nomore: false, isLoading: false })
  const after = shallowReactive({ time: 0, nomore: false, isLoading: false })

  /** Without a message it begins with the latest ones. */
  function begin(log?: ImMessageLog) {
    logs.value = log ? [log] : []
    Object.assign(ago, { time: log?.createTime ?? untilNow(), nomore: false, isLoading: false })
    Object.assign(after, { time: log?.createTime ?? Date.now(), nomore: false, isLoading: false })
    return log ? loadAfter() : loadAgo()
  }

  const loadAgo = () =>
    load(ago, { startTime: 0, endTime: ago.time, order: 'desc' }, (page) => (logs.value = [...page.reverse(), ...logs.value]))
  const loadAfter = () =>
    load(after, { startTime: after.time, endTime: untilNow(), order: 'asc' }, (page) => (logs.value = [...logs.value, ...page]))

  /** The times at the edges count as inside, so each page may bring again what is there. */
  async function load(side: typeof ago, range: { startTime: number; endTime: number; order: 'asc' | 'desc' }, take: (page: ImMessageLog[]) => unknown) {
    if (side.nomore || side.isLoading) return
    side.isLoading = true
    try {
      const page = await searchHistory({ id, chatType, ...range, pageNo: 1, pageSize })
      const known = new Set(logs.value.map((log) => log.id))
      const news = page.filter((log) => !known.has(log.id))
      side.nomore = page.length < pageSize || !news.length
      side.time = page.at(-1)?.createTime ?? side.time
      take(news)
    } finally {
      side.isLoading = false
    }
  }

  return { messages: computed(() => logs.value.map(toMessage)), ago, begin, loadAgo, loadAfter }
}
