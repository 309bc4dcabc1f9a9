import * as layer from '@/utils/ajax'
import { changing } from './changing'
import { filled, type BlankOf } from './filled'
import { kindOf, noteCall } from './kinds'

export type Freshness = Pick<layer.RequestOptions, 'mustBeNew'>

/**
 * The calls of one API: paths stand behind its base, a whole address stays as it is. The last argument of `post`, `load`,
 * `get`, `change` and `rows` says what stands in a record where the server leaves something out.
 *
 * No call tells the user that it failed: whoever waits for it does. Lists (`usePagedList`) and records (`useRecord`) say it in
 * their place. For what a tap has started a toast says it: that of `useAction`, or where nobody catches the failure, the app's own.
 * What runs in the background fails in silence.
 */
export function bindApi(base: string) {
  const addressed = (options: layer.RequestOptions) => ({ ...options, url: options.url.startsWith('http') ? options.url : base + options.url })
  function ajax<Result = unknown>(options: layer.RequestOptions): Promise<Result> {
    // What is on a page already gives way only to a new answer: a reply that the phone has kept may be older.
    const isAgain = noteCall(options.url)
    return layer.ajax<Result>(addressed({ ...options, mustBeNew: isAgain || options.mustBeNew }))
  }
  const post = async <Result = unknown>(url: string, data?: object, ...[blank]: BlankOf<Result>) => filled(await ajax<Result>({ url, data }), blank)

  return {
    ajax,
    /** Unsigned, and the answer comes as it is. */
    request: (options: layer.RequestOptions) => layer.request(addressed(options)),
    post,
    /** For a record that pages show and forms change. A form sets `mustBeNew`: a reply that the phone has kept may be older than the record. */
    load: async <Result>(url: string, data: object, { mustBeNew }: Freshness, ...[blank]: BlankOf<Result>) =>
      filled(await ajax<Result>({ url, data, mustBeNew }), blank),
    /** For what other pages show too: their lists and records about the same kind of thing are read again. */
    change: <Result = unknown>(url: string, data?: object, ...blank: BlankOf<Result>) => changing(kindOf(url), () => post<Result>(url, data, ...blank)),
    get: async <Result = unknown>(url: string, data?: object, ...[blank]: BlankOf<Result>) =>
      filled(await ajax<Result>({ url, data, method: 'GET' }), blank),
    /** A list that the server leaves out is empty. */
    rows: async <Row>(url: string, data?: object, ...[blank]: BlankOf<Row>) => filled(await ajax<Row[]>({ url, data }), blank ? [blank] : []),
  }
}
