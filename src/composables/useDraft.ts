import { onBeforeUnmount, onScopeDispose, watch } from 'vue'
import { askModal, type ModalQuestion } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { onBackPress, onUnload, usePage } from '@/platform/page'
import { get, onChange, remove, set } from '@/platform/storage'
import { holdUntil } from '@/platform/windowLocks'
import { useUserStore } from '@/store/modules/user'
import { openKeyOf } from './draftKeys'
import { leavePage, untilShown } from './leavePage'
import { useAppEvent } from './useAppEvent'

interface Work<Draft> {
  /** Where this phone keeps it; the writer's id follows. */
  key: string
  /** Where it lay when drafts had no owner: who is logged in now gets it. */
  oldKey?: string
  offer?: ModalQuestion
  /** A draft that the writer doesn't want goes, instead of being offered again. */
  isOfferedOnce?: boolean
  /** Asked of who leaves; a yes keeps the work as a draft. */
  leave?: ModalQuestion
  action: { isBusy: boolean }
  /** Whether `read` gives anything. What is on its way doesn't count. */
  isWorthKeeping: () => boolean
  read: () => Draft
  /** Fills the form; false where it has no room for all of the draft, which then stays stored too. */
  restore: (draft: Draft) => boolean | void
  /** Anything that changes with the work. */
  changes: () => unknown
  /** Whether a picture or a video is on its way. It has no address yet and is left out, which the writer is told. */
  isUploading?: () => boolean
}

const questions = {
  offer: { title: '提示', content: '检测到一份草稿，是否继续编辑?' },
  leave: { title: '提示', content: '没发完就走了，要不要存个草稿?', confirmText: '存草稿', cancelText: '不用了' },
}

/** So long after the last change what is written is safe, in milliseconds. */
const pause = 1000

/**
 * Keeps what isn't published yet: as the one draft of its writer when they wish, and by itself for as long as they write,
 * since a phone may end the app in the background. What was lost so is offered like a draft. Nothing is kept before `offer()`.
 */
export function useDraft<Draft extends object>({ key, oldKey = '', offer: offerQuestion = questions.offer, isOfferedOnce, leave = questions.leave, action, isWorthKeeping, read, restore, changes, isUploading }: Work<Draft>) {
  const page = usePage()
  // The session may end while the user writes.
  const draftKey = key + useUserStore().userId
  const openKey = openKeyOf(draftKey)
  const old = get<Draft>(oldKey)
  if (old) void Promise.all([set(draftKey, old), remove(oldKey)])

  const closed = new Promise<void>((resolve) => onScopeDispose(resolve))
  let hasOffered = false
  let isOver = false
  /** Whether what lies there as open is from this form. */
  let isOurs = false
  let timer = 0

  /** Asks whether the writer goes on with what lies here, and gives whether there is something. Until they have answered, nothing takes its place. */
  async function offer(): Promise<boolean> {
    // What is still being written in another window was never lost.
    const isFree = await holdUntil(openKey, closed)
    const place = (isFree ? [openKey, draftKey] : [draftKey]).find((each) => get(each))
    const draft = place && get<Draft>(place)
    if (draft) {
      if (!(await untilShown(page))) return true
      const isWanted = await askModal(offerQuestion)
      // What an older version of the app has left out stays as it is in the form.
      if (isWanted && restore({ ...read(), ...draft }) !== false) {
        hold(draft)
        if (place === draftKey) void remove(draftKey)
      } else if (isWanted === false && isOfferedOnce) void remove(place)
      else if (!get(draftKey)) {
        // What was lost is the draft from now on. One that was saved by hand never gives way to it.
        void set(draftKey, draft)
        void remove(openKey)
      }
    }
    hasOffered = true
    return Boolean(draft)
  }

  function hold(draft: Draft) {
    isOurs = true
    void set(openKey, draft)
  }

  function letGo() {
    if (isOurs) void remove(openKey)
    isOurs = false
  }

  function keepOpen() {
    clearTimeout(timer)
    if (!hasOffered || isOver) return
    if (isWorthKeeping()) hold(read())
    else letGo()
  }
  watch(changes, () => {
    clearTimeout(timer)
    timer = window.setTimeout(keepOpen, pause)
  })
  useAppEvent('appHide', keepOpen)
  // For another person the page is made anew.
  onBeforeUnmount(keepOpen)
  // Another window has published what it had open, or thrown it away.
  onScopeDispose(onChange(openKey, () => get(openKey) ?? keepOpen()))

  /** From now on there is nothing left to keep; what was never offered waits for the next time. */
  function end() {
    isOver = true
    clearTimeout(timer)
    letGo()
  }
  onUnload(() => {
    // Who was led away has decided nothing.
    if (!page.isLeaving) keepOpen()
    else letGo()
    isOver = true
  })

  /** What was written here has become a draft elsewhere, which takes the place of the one on this phone. */
  function handOver() {
    end()
    void remove(draftKey)
  }

  async function save() {
    const warning = isUploading?.() && '还没传完的图片或视频未存入草稿'
    // An empty form takes no earlier draft's place.
    const isKept = !isWorthKeeping() && (get(draftKey) || warning)
    if (!isKept && !(await set(draftKey, read()))) toast('草稿保存失败,请稍后尝试')
    else await leavePage(page, warning ? { message: warning } : { message: '草稿已保存', wait: 0 })
  }

  onBackPress(() => {
    if (isOver || page.isLeaving || action.isBusy || !(isWorthKeeping() || isUploading?.())) return false
    void askToKeep()
    return true
  })

  async function askToKeep() {
    const isKept = await askModal(leave)
    if (isKept) await save()
    else if (isKept === false) await leavePage(page)
  }

  return { offer, save, end, handOver }
}
