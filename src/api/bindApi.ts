import * as layer from '@/utils/ajax'
import { changing } from './changing'
import { filled, type BlankOf } from './filled'
import { kindOf, noteCall } from './kinds'

export type Freshness = Pick<layer.RequestOptions, 'mustBeNew'>

/**
 * Returns the functions that call the API at `base`. Their argument `blank` contains default values for fields that the server leaves out.
 *
 * The functions throw errors, but show no message. `usePagedList`, `useRecord` and `useAction` show the messages to the user.
 */
export function bindApi(base: string) {
  const addressed = (options: layer.RequestOptions) => ({ ...options, url: options.url.startsWith('http') ? options.url : base + options.url })
  function ajax<Result = unknown>(options: layer.RequestOptions): Promise<Result> {
    // If the page already shows this data, a cached response isn't accepted, because it may be older than what is shown.
    const isAgain = noteCall(options.url)
    return layer.ajax<Result>(addressed({ ...options, mustBeNew: isAgain || options.mustBeNew }))
  }
  const post = async <Result = unknown>(url: string, data?: object, ...[blank]: BlankOf<Result>) => filled(await ajax<Result>({ url, data }), blank)

  return {
    ajax,
    /** Sends an unsigned request and returns the raw response. */
    request: (options: layer.RequestOptions) => layer.request(addressed(options)),
    post,
    /** Loads a record that pages show and forms edit. Forms set `mustBeNew`: otherwise they could save old data from a cached response. */
    load: async <Result>(url: string, data: object, { mustBeNew }: Freshness, ...[blank]: BlankOf<Result>) =>
      filled(await ajax<Result>({ url, data, mustBeNew }), blank),
    /** Sends a change, such as a new name for a circle. Other pages then reload the affected data. */
    change: <Result = unknown>(url: string, data?: object, ...blank: BlankOf<Result>) => changing(kindOf(url), () => post<Result>(url, data, ...blank)),
    get: async <Result = unknown>(url: string, data?: object, ...[blank]: BlankOf<Result>) =>
      filled(await ajax<Result>({ url, data, method: 'GET' }), blank),
    /** Loads a list. Returns an empty list if the server sends none. */
    rows: async <Row>(url: string, data?: object, ...[blank]: BlankOf<Row>) => filled(await ajax<Row[]>({ url, data }), blank ? [blank] : []),
  }
}
