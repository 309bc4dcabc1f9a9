import { IM_BASE_URL } from '@/config'
import * as layer from '@/utils/ajax'

/** Calls of the messaging API: a path behind its base, or a whole address. */
export function ajax<Result = unknown>(options: layer.RequestOptions, before?: layer.Before, after?: layer.After): Promise<Result> {
  const url = options.url.startsWith('http') ? options.url : IM_BASE_URL + options.url
  return layer.ajax<Result>({ ...options, url }, before, after)
}
