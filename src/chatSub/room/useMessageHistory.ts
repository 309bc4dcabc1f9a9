import { computed, shallowReactive, shallowRef } from 'vue'
import type { BizType } from '@/api/conversationType'
import { searchHistory, untilNow, type ImMessageLog } from '@/api/session'
import { toMessage } from '@/areas/chat/RecordRow.vue'
import { reasonOf } from '@/utils/reasonOf'

const pageSize = 15

/** Loads the messages of a chat. `begin` loads the first ones, `loadAgo` loads older messages, and `loadAfter` loads newer ones. */
export function useMessageHistory({ id, chatType }: { id: string; chatType: BizType }) {
  const logs = shallowRef<ImMessageLog[]>([])
  const untouched = { nomore: false, isLoading: false, hasFailed: false, reason: '' }
  const ago = shallowReactive({ ...untouched, time: 0 })
  const after = shallowReactive({ ...untouched, time: 0 })

  /** Shows the messages from `time` on, or the latest messages if `time` is missing. `log`, a known first message, is shown at once. */
  async function begin(time?: number, log?: ImMessageLog) {
    logs.value = log ? [log] : []
    Object.assign(ago, { ...untouched, time: time ?? untilNow() })
    Object.assign(after, { ...untouched, time: time ?? Date.now() })
    if (time) await loadAfter()
    if (!logs.value.length) await loadAgo()
  }

  const loadAgo = () =>
    load(ago, { startTime: 0, endTime: ago.time, order: 'desc' }, (page) => (logs.value = [...page.reverse(), ...logs.value]))
  const loadAfter = () =>
    load(after, { startTime: after.time, endTime: untilNow(), order: 'asc' }, (page) => (logs.value = [...logs.value, ...page]))

  /** Loads more messages at one end of the list. The response can repeat known messages, which are skipped. */
  async function load(side: typeof ago, range: { startTime: number; endTime: number; order: 'asc' | 'desc' }, take: (page: ImMessageLog[]) => unknown) {
    if (side.nomore || side.isLoading) return
    Object.assign(side, { isLoading: true, hasFailed: false })
    try {
      const page = await searchHistory({ id, chatType, ...range, pageNo: 1, pageSize })
      const known = new Set(logs.value.map((log) => log.id))
      const news = page.filter((log) => !known.has(log.id))
      side.nomore = page.length < pageSize || !news.length
      side.time = page.at(-1)?.createTime ?? side.time
      take(news)
    } catch (error) {
      Object.assign(side, { hasFailed: true, reason: reasonOf(error) })
    } finally {
      side.isLoading = false
    }
  }

  return { messages: computed(() => logs.value.map(toMessage)), ago, after, begin, loadAgo, loadAfter }
}
