import { onBeforeUnmount, onScopeDispose, watch } from 'vue'
import { askModal, type ModalQuestion } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { onBackPress, onUnload, usePage } from '@/platform/page'
import { get, remove, set } from '@/platform/storage'
import { holdUntil } from '@/platform/windowLocks'
import { useUserStore } from '@/store/modules/user'
import { openKeysOf } from './draftKeys'
import { leavePage, untilShown } from './leavePage'
import { useAppEvent } from './useAppEvent'

interface Work<Draft> {
  /** Where this phone keeps it; the writer's id follows. */
  key: string
  /** A key whose draft belongs to no user. The first user who opens the form takes it over. */
  sharedKey?: string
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
/** More than these nobody comes back to. */
const mostDrafts = 10

/**
 * Keeps what isn't published yet: as a draft when its writer wishes (`draftKey`, all but the latest in `moreKey`), and by itself for as
 * long as they write (`openKey`), since a phone may end the app in the background. What was lost so is offered like a draft. Nothing is
 * kept before `offer()`.
 */
export function useDraft<Draft extends object>({
  key, sharedKey = '', offer: offerQuestion = questions.offer, isOfferedOnce, leave = questions.leave,
  action, isWorthKeeping, read, restore, changes, isUploading,
}: Work<Draft>) {
  const page = usePage()
  // The session may end while the user writes.
  const draftKey = key + useUserStore().userId
  /** Where all drafts but the latest are stored. */
  const moreKey = `${draftKey}.more`
  /** The latest first. There are several if the phone has closed the app while the user was writing, or if two windows have saved one. */
  const drafts = () => ([] as Draft[]).concat(get<Draft>(draftKey) ?? [], get<Draft[]>(moreKey) ?? [])
  const without = (draft?: Draft) => drafts().filter((each) => JSON.stringify(each) !== JSON.stringify(draft))
  const store = ([latest, ...others]: Draft[]) => {
    const isKept = set(draftKey, latest)
    void set(moreKey, others.length ? others.slice(0, mostDrafts - 1) : undefined)
    return isKept
  }
  const shared = get<Draft>(sharedKey)
  if (shared) void Promise.all([store([shared, ...drafts()]), remove(sharedKey)])

  const closed = new Promise<void>((resolve) => onScopeDispose(resolve))
  /** Where this form is kept while it is written; nowhere until its writer has answered. */
  let openKey = ''
  /** What the writer has declined, or saved here before: the next draft that is saved takes its place. */
  let former: Draft | undefined
  /** The phone has ended the app while something was written. Nothing takes the place of that: its writer never meant to leave it. */
  let isLost = false
  const remaining = () => (isLost ? drafts() : without(former))
  let isOver = false
  let timer = 0

  /** Puts what was lost among the drafts. Gives where this window may keep what it writes; nowhere if too many others write too. */
  async function recover(): Promise<string> {
    let own = ''
    let count = 0
    for (const place of openKeysOf(draftKey)) {
      // What is still being written in another window was never lost.
      if (!(await holdUntil(place, own ? Promise.resolve() : closed))) continue
      own ||= place
      const lost = get<Draft>(place)
      if (!lost) continue
      // What this window had comes first. It moves at one moment: the app may end at the next.
      void Promise.all([store(drafts().toSpliced(count, 0, lost)), remove(place)])
      count += 1
    }
    isLost = count > 0
    return own
  }

  /** Asks whether the writer goes on with what lies here, and gives whether there is something. */
  async function offer(): Promise<boolean> {
    const own = await recover()
    const [offered] = drafts()
    if (offered && !(await untilShown(page))) return true
    const isWanted = offered && (await askModal(offerQuestion))
    openKey = own
    // Another window may have taken it meanwhile.
    const [draft, ...others] = drafts()
    // Fields that are missing in the stored draft keep the form's values.
    if (isWanted && draft && restore({ ...read(), ...draft }) !== false && own) void Promise.all([set(own, draft), store(others)])
    else if (isWanted === false) {
      former = offered
      if (isOfferedOnce) void store(without(offered))
    }
    return Boolean(offered)
  }

  function keepOpen() {
    clearTimeout(timer)
    if (openKey && !isOver) void set(openKey, isWorthKeeping() ? read() : undefined)
  }
  watch(changes, () => {
    clearTimeout(timer)
    timer = window.setTimeout(keepOpen, pause)
  })
  useAppEvent('appHide', keepOpen)
  // For another person the page is made anew.
  onBeforeUnmount(keepOpen)

  /** From now on there is nothing left to keep. */
  function end() {
    isOver = true
    clearTimeout(timer)
    if (openKey) void remove(openKey)
  }
  onUnload(() => {
    // Who was led away has decided nothing.
    if (page.isLeaving) end()
    else keepOpen()
    isOver = true
  })

  /** What was written here has become a draft elsewhere, which takes the place of the one that was declined. */
  function handOver() {
    end()
    void store(remaining())
  }

  async function save() {
    const warning = isUploading?.() && '还没传完的图片或视频未存入草稿'
    // An empty form takes no earlier draft's place.
    const isKept = !isWorthKeeping() && (get(draftKey) || warning)
    const others = remaining()
    isLost = false
    former = read()
    if (!isKept && !(await store([former, ...others]))) return toast('草稿保存失败,请稍后尝试')
    end()
    await leavePage(page, warning ? { message: warning } : { message: '草稿已保存', wait: 0 })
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
