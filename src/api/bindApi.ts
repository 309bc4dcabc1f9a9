import * as layer from '@/utils/ajax'
import { changing } from './changing'
import { filled, type BlankOf } from './filled'
import { kindOf, noteCall } from './kinds'

export type Freshness = Pick<layer.RequestOptions, 'mustBeNew'>

/**
 * Returns the functions that call one API. Paths are appended to `base`; complete URLs are used as they are. The last argument of
 * `post`, `load`, `get`, `change` and `rows` contains default values for fields that the server leaves out.
 *
 * These functions don't show errors to the user; their callers do. Lists (`usePagedList`) and records (`useRecord`) show an error in
 * place of the content. After a tap, `useAction` shows a toast, or `main.ts` does if nobody catches the error. Background calls fail silently.
 */
export function bindApi(base: string) {
  const addressed = (options: layer.RequestOptions) => ({ ...options, url: options.url.startsWith('http') ? options.url : base + options.url })
  function ajax<Result = unknown>(options: layer.RequestOptions): Promise<Result> {
    // If the page already shows this data, a cached response is no use: it may be older.
    const isAgain = noteCall(options.url)
    return layer.ajax<Result>(addressed({ ...options, mustBeNew: isAgain || options.mustBeNew }))
  }
  const post = async <Result = unknown>(url: string, data?: object, ...[blank]: BlankOf<Result>) => filled(await ajax<Result>({ url, data }), blank)

  return {
    ajax,
    /** Sends an unsigned request and returns the raw response. */
    request: (options: layer.RequestOptions) => layer.request(addressed(options)),
    post,
    /** Loads a record that pages show and forms edit. Forms set `mustBeNew`, because a cached response may be out of date. */
    load: async <Result>(url: string, data: object, { mustBeNew }: Freshness, ...[blank]: BlankOf<Result>) =>
      filled(await ajax<Result>({ url, data, mustBeNew }), blank),
    /** Sends a change, then makes other pages reload their lists and records of the same kind. */
    change: <Result = unknown>(url: string, data?: object, ...blank: BlankOf<Result>) => changing(kindOf(url), () => post<Result>(url, data, ...blank)),
    get: async <Result = unknown>(url: string, data?: object, ...[blank]: BlankOf<Result>) =>
      filled(await ajax<Result>({ url, data, method: 'GET' }), blank),
    /** Loads a list; if the server sends none, it is empty. */
    rows: async <Row>(url: string, data?: object, ...[blank]: BlankOf<Row>) => filled(await ajax<Row[]>({ url, data }), blank ? [blank] : []),
  }
}
