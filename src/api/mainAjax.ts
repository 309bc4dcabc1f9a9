import { BASE_URL } from '@/config'
import * as layer from '@/utils/ajax'

/** Calls of the main API: a path behind its base. */
export function ajax<Result = unknown>(options: layer.RequestOptions): Promise<Result> {
  return layer.ajax<Result>({ ...options, url: BASE_URL + options.url })
}

export function request(options: layer.RequestOptions) {
  return layer.request({ ...options, url: BASE_URL + options.url })
}

export function post<Result = unknown>(url: string, data?: object): Promise<Result> {
  return ajax<Result>({ url, data })
}

export function get<Result = unknown>(url: string, data?: object): Promise<Result> {
  return ajax<Result>({ url, data, method: 'GET' })
}

/** Rows of a list; a list that the server leaves out is empty. */
export async function rows<Row>(url: string, data?: object): Promise<Row[]> {
  return (await post<Row[] | undefined>(url, data)) ?? []
}
