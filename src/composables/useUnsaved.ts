import { onScopeDispose } from 'vue'
import { showModal } from '@/platform/dialogs'
import { onBackPress, usePage } from '@/platform/page'
import { leavePage } from './leavePage'

const question = { content: '内容还没有保存，确定离开吗?', confirmText: '离开', cancelText: '继续编辑', canDismiss: true }

/**
 * Asks the user before they leave a form with unsaved changes, except while `action` is busy. `read` returns the form's content. If
 * the page stays open after saving, call the returned function, so that the saved content counts as unchanged. For forms with drafts, use
 * `useDraft` instead.
 */
export function useUnsaved(read: () => unknown, action = { isBusy: false }): () => void {
  const page = usePage()
  // While the form is loading, `read` may return null. JSON would turn null into the text "null", which would count as the original
  // content. So null is replaced with undefined.
  const text = () => JSON.stringify(read() ?? undefined)
  /** The original content as JSON. It is read at the first touch or key press, because until then only the app itself fills the form. */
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
