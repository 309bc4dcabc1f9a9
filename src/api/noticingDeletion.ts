import { appEvents } from '@/appEvents'
import { isGone } from '@/utils/ajax'

/** Returns the response to a request for a post or an article. If its author has deleted it meanwhile, its cards disappear from all feeds. */
export function noticingDeletion<Item>(event: 'remove_dynamic' | 'remove_article', id: string, request: Promise<Item>): Promise<Item> {
  return request.catch((error: unknown) => {
    if (isGone(error)) appEvents.emit(event, id)
    throw error
  })
}
