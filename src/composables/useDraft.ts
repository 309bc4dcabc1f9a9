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

interface Options<Draft> {
  /** The start of the storage key, to which `useDraft` adds the user's id. */
  key: string
  /** The storage key of a draft without an owner. The first user who opens the form gets this draft. */
  sharedKey?: string
  offer?: ModalQuestion
  /** True if a draft is deleted when the user declines it. If false, it is offered again the next time. */
  isOfferedOnce?: boolean
  /** The dialog for a user who leaves. If they confirm it, the form is saved as a draft. */
  leave?: ModalQuestion
  action: { isBusy: boolean }
  /** Returns true if the form has enough content for a draft. Files that are still uploading don't count. */
  isWorthKeeping: () => boolean
  read: () => Draft
  /** Fills the form. Returns false if the form has no room for a part of the draft. In this case the draft also stays in the storage. */
  restore: (draft: Draft) => boolean | void
  /** Returns a value that changes with each edit. */
  changes: () => unknown
  /**
   * Returns true while a picture or a video is uploading. A draft can't contain such a file, because the file has no URL yet. When the
   * draft is saved, a message tells the user that the file is missing.
   */
  isUploading?: () => boolean
}

const questions = {
  offer: { title: '提示', content: '检测到一份草稿，是否继续编辑?' },
  leave: { title: '提示', content: '没发完就走了，要不要存个草稿?', confirmText: '存草稿', cancelText: '不用了' },
}

/** The form is stored this many milliseconds after the last edit. */
const pause = 1000
/** The maximum number of drafts for one form. Older drafts are deleted. */
const mostDrafts = 10

/**
 * Keeps a form that isn't published yet. When the user leaves a form with content, a dialog offers to save a draft. While the user writes,
 * the form is also stored automatically, because the phone may close the app.
 *
 * When the form opens, call `offer`. This function offers an earlier draft to the user, then starts the automatic storing.
 */
export function useDraft<Draft extends object>({
  key, sharedKey = '', offer: offerQuestion = questions.offer, isOfferedOnce, leave = questions.leave,
  action, isWorthKeeping, read, restore, changes, isUploading,
}: Options<Draft>) {
  const page = usePage()
  // The user's id is read only once, because the session may end while the user is writing.
  const draftKey = key + useUserStore().userId
  /** The storage key for all drafts except the latest one. */
  const moreKey = `${draftKey}.more`
  /**
   * Returns all drafts, the latest first. There can be several, for example because the user has written in two windows.
   */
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
  /** The key under which this form is stored while the user writes. `offer` sets it. It stays empty if other windows already use all three keys. */
  let openKey = ''
  /** The draft to replace when this form is saved: a draft that the user has declined, or an earlier version of this form. */
  let former: Draft | undefined
  /**
   * True if `recover` has just turned an unfinished form into a draft. The user hasn't decided to discard this draft, so saving the current
   * form doesn't replace it.
   */
  let hasRecovered = false
  const remaining = () => (hasRecovered ? drafts() : without(former))
  let isOver = false
  let timer = 0

  /** Turns unfinished forms into drafts. Returns a free storage key for this window's form, or '' if other windows use all keys. */
  async function recover(): Promise<string> {
    let ownKey = ''
    let count = 0
    for (const formKey of openKeysOf(draftKey)) {
      // Skips the forms that are open in other windows.
      if (!(await holdUntil(formKey, ownKey ? Promise.resolve() : closed))) continue
      ownKey ||= formKey
      const unfinished = get<Draft>(formKey)
      if (!unfinished) continue
      // The storage writes both changes together, so that nothing is lost if the app is closed right now.
      void Promise.all([store(drafts().toSpliced(count, 0, unfinished)), remove(formKey)])
      count += 1
    }
    hasRecovered = count > 0
    return ownKey
  }

  /** Asks the user whether to continue with the latest draft. Returns true if there was one. */
  async function offer(): Promise<boolean> {
    const ownKey = await recover()
    const [offered] = drafts()
    if (offered && !(await untilShown(page))) return true
    const isWanted = offered && (await askModal(offerQuestion))
    openKey = ownKey
    // The drafts are read again, because another window may have taken the offered draft meanwhile.
    const [draft, ...others] = drafts()
    // Fields that are missing in the stored draft keep the form's values.
    if (isWanted && draft && restore({ ...read(), ...draft }) !== false && ownKey) void Promise.all([set(ownKey, draft), store(others)])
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
  // When another user logs in, the page is created again without an `onUnload`, so the form is stored here.
  onBeforeUnmount(keepOpen)

  /** Must be called after publishing. Stops the automatic storing and deletes the stored form. */
  function end() {
    isOver = true
    clearTimeout(timer)
    if (openKey) void remove(openKey)
  }
  onUnload(() => {
    // If the page wasn't closed by `leavePage`, the user hasn't decided what happens to the form. So the form stays in the storage.
    if (page.isLeaving) end()
    else keepOpen()
    isOver = true
  })

  /**
   * Must be called after the form was saved as a draft on the server. Deletes the stored form, and the stored draft that this form
   * replaces.
   */
  function handOver() {
    end()
    void store(remaining())
  }

  async function save() {
    const warning = isUploading?.() && '还没传完的图片或视频未存入草稿'
    // An empty form doesn't replace an earlier draft.
    const isSkipped = !isWorthKeeping() && (get(draftKey) || warning)
    const others = remaining()
    hasRecovered = false
    former = read()
    if (!isSkipped && !(await store([former, ...others]))) return toast('草稿保存失败,请稍后尝试')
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
