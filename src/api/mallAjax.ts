import { MALL_BASE_URL } from '@/config'
import * as layer from '@/utils/ajax'

/** Calls of the mall API: a path behind its base. */
export function ajax<Result = unknown>(options: layer.RequestOptions): Promise<Result> {
  return layer.ajax<Result>({ ...options, url: MALL_BASE_URL + options.url })
}

/** Unsigned, and the answer comes as it is. */
export function request(options: layer.RequestOptions) {
  return layer.request({ ...options, url: MALL_BASE_URL + options.url })
}
