import { onScopeDispose } from 'vue'
import { showModal } from '@/platform/dialogs'
import { onBackPress, usePage } from '@/platform/page'
import { leavePage } from './leavePage'

const question = { content: '内容还没有保存，确定离开吗?', confirmText: '离开', cancelText: '继续编辑', canDismiss: true }

/**
 * Who goes back from a form is asked before what they have changed in it is lost. `read` gives what would be saved, and nothing
 * for as long as the form isn't there. `useDraft` keeps what is new, and asks by itself. Gives what to call when the page stays after
 * saving.
 */
export function useUnsaved(read: () => unknown, action = { isBusy: false }): () => void {
  const page = usePage()
  // A part that isn't on the page yet is null, and JSON would make a text of that.
  const text = () => JSON.stringify(read() ?? undefined)
  /** What the form was loaded with. It is noted at the first touch, since nothing changes before. */
  let loaded: string | undefined
  const note = () => (loaded ??= text())
  for (const touch of ['pointerdown', 'keydown']) {
    document.addEventListener(touch, note, true)
    onScopeDispose(() => document.removeEventListener(touch, note, true))
  }

  onBackPress(() => {
    if (page.isLeaving || action.isBusy || note() === text()) return false
    void showModal(question).then((isLost) => isLost && leavePage(page))
    return true
  })
  return () => void (loaded = text())
}
