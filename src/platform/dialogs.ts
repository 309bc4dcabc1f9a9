import ActionSheet from './ActionSheet.vue'
import { openLayer } from './layers'
import ModalDialog from './ModalDialog.vue'

/** The phone's own questions. Going back, or closing the page that asked, counts as a cancel. */
export interface ModalQuestion {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  hasCancel?: boolean
}

export async function showModal(question: ModalQuestion): Promise<boolean> {
  return (await openLayer<boolean>(ModalDialog, question)) ?? false
}

/** The index of the chosen item, or nothing. */
export function showActionSheet(items: string[]): Promise<number | undefined> {
  return openLayer<number>(ActionSheet, { items })
}
