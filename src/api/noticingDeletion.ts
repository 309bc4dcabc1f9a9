import { appEvents } from '@/appEvents'
import { hiddenRecord } from '@/utils/ajax'
import { isRefusal } from '@/utils/reasonOf'

/** Returns the response to a request for a post or an article. If the item was deleted, tells all lists, which then remove or mark its card. */
export async function noticingDeletion<Item>(event: 'remove_dynamic' | 'remove_article', id: string, request: Promise<Item>): Promise<Item> {
  try {
    return await request
  } catch (error) {
    if (isRefusal(error, hiddenRecord)) appEvents.emit(event, id)
    throw error
  }
}
