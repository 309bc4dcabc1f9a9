import ActionSheet from './ActionSheet.vue'
import { openLayer } from './layers'
import ModalDialog from './ModalDialog.vue'
import { hideNotice } from './notices'

/** The phone's own questions. */
export interface ModalQuestion {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  hasCancel?: boolean
  /** A tap beside the card closes it, as a cancel. */
  canDismiss?: boolean
}

/** Going back, or closing the page that asked, counts as a cancel. */
export async function showModal(question: ModalQuestion): Promise<boolean> {
  return (await askModal(question)) ?? false
}

/** For questions that may also stay unanswered: going back gives nothing. */
export function askModal(question: ModalQuestion): Promise<boolean | undefined> {
  // A message that is still there would cover the question.
  hideNotice()
  return openLayer<boolean>(ModalDialog, question)
}

/** The index of the chosen item, or nothing. */
export function showActionSheet(items: string[]): Promise<number | undefined> {
  return openLayer<number>(ActionSheet, { items })
}
