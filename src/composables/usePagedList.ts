import { shallowReactive, watch } from 'vue'
import { useUserStore } from '@/store/modules/user'
import { reasonOf } from '@/utils/reasonOf'
import { countEmptyRows } from '@/utils/tidied'
import { firstPage, loadedPages, nextPage, positionAfter, type ListPosition, type Page } from './listPosition'
import { useRecovery } from './useRecovery'
import { useRereading } from './useRereading'

export interface PageRequest<Row> extends Page {
  /** The last row of the loaded list, for API calls that need it to find the next page. */
  last?: Row
}

export interface Paged<Row> {
  /** You can change the fields of a row directly. To add, remove or reload rows, use the functions below. */
  list: readonly Row[]
  /** The number of the page that was loaded most recently. 0 if no page is loaded yet. */
  pageNo: number
  pageSize: number
  loading: boolean
  nomore: boolean
  /**
   * True if rows that the user waits for couldn't be loaded. The list requests them again when the user taps or scrolls for more, or when
   * the server can be reached again.
   */
  hasFailed: boolean
  /** Why loading has failed, in words for the user. If it is empty, `PagedList` shows a general text. */
  reason?: string
  /** Loads page 1. Rows that are already shown stay until the response arrives. */
  refresh(): Promise<void>
  /**
   * Loads page 1, or all pages that are already shown, so that the user keeps their place. Call this in `onShow`, instead of `refresh`, if
   * other people often change the data. For guests, a list with `isPersonal` isn't loaded, because the request would open the login page.
   */
  renew(): void
  /** Removes the old rows at once and loads page 1, for example after the keyword has changed. */
  restart(): Promise<void>
  /** Loads the next page. Does nothing before the first `refresh` or `restart`. */
  more(isByUser?: boolean): Promise<void>
  /** Puts a row that the user has just created at the top. */
  add(row: Row): void
  remove(key: unknown): void
}

interface Options<Row> {
  key: keyof Row | ((row: Row) => unknown)
  pageSize?: number
  /** How the app recognizes the last page of results: it has fewer rows than requested ("short"), or no rows ("empty"). */
  endsOn?: 'short' | 'empty'
  /** True if the rows may be private. Each login and logout then removes them at once. */
  isPersonal?: boolean
  /** True if changes on other pages don't reload the list, for example because the server would then choose other rows. */
  isSteady?: boolean
}

/**
 * A list that loads page by page. No row is skipped or repeated when the app adds or removes rows.
 *
 * The list reloads after a login or logout. Without `isSteady`, it also reloads after changes of related data on another page or in another
 * window. To find related data, the app notes the API calls that `load` makes before its first `await`. `load` may run several times, so it
 * must not change any data.
 */
export function usePagedList<Row extends object>(
  load: (page: PageRequest<Row>) => Promise<Row[]>,
  { key, pageSize = 10, endsOn = 'short', isPersonal = false, isSteady = false }: Options<Row>,
): Paged<Row> {
  const keyOf = typeof key === 'function' ? key : (row: Row) => row[key]
  const state: Paged<Row> & ListPosition = shallowReactive({
    list: [],
    pageNo: 0,
    pageSize,
    actualSize: pageSize,
    removed: 0,
    repeated: 0,
    loading: false,
    nomore: false,
    hasFailed: false,
    refresh: () => request('first page'),
    renew,
    restart,
    more,
    add,
    remove,
  })
  /** The number of requests so far. Only the response to the latest request is used. */
  let requests = 0
  /** True if the latest request has failed. Unlike `hasFailed`, this also applies to requests in the background. */
  let isStuck = false

  function renew() {
    if (isPersonal && !user.userId) return
    if (state.pageNo) readAgain(false)
    else void request('first page')
  }

  function restart() {
    Object.assign(state, { list: [], pageNo: 0, nomore: false })
    return request('first page')
  }

  async function more(isByUser = true) {
    const isStarted = state.pageNo > 0 || state.hasFailed
    if (!isStarted || state.loading || (state.nomore && !outdated)) return
    if (isByUser || !isStuck) await request(outdated ? 'loaded pages' : 'next page')
    else state.hasFailed = true
  }

  /** Loads a part of the list. The next page is added at the end. The first page, or all pages loaded so far, replace the rows of the list. */
  async function request(part: 'first page' | 'next page' | 'loaded pages', isInBackground = false) {
    const turn = (requests += 1)
    const isNext = part === 'next page'
    const reread = part === 'loaded pages' ? outdated : undefined
    const page = isNext ? nextPage(state) : reread ? loadedPages(state) : firstPage(pageSize)
    const last = isNext ? state.list.at(-1) : undefined
    const send = () => withRecovery(() => withUpdates(() => loadRows({ ...page, last })))

    const removedBefore = state.removed
    const emptyBefore = countEmptyRows()
    const isAwaited = !isInBackground || state.hasFailed || !state.pageNo
    if (!isNext) changes.clear()
    isStuck = false
    Object.assign(state, { loading: true, hasFailed: false })
    try {
      let rows = await send()
      if (reread && !reread.keepsOrder && turn === requests && rows.length === page.pageSize) {
        // New rows at the start move the shown rows down. The list keeps all of them, so that the user doesn't lose their place.
        page.pageSize = Math.max(Math.min(state.list.length, page.pageSize) + countAbove(rows), state.actualSize)
        if (rows.length < page.pageSize) {
          renewShown(rows)
          rows = await send()
        }
        rows = rows.slice(0, page.pageSize)
      }
      if (turn !== requests) return

      const kept = isNext ? state.list : addedRows()
      const newRows = unknownAmong(rows, kept)
      if (reread?.keepsOrder) sortAsShown(newRows)

      const position = positionAfter(page, { rows: rows.length, newRows: newRows.length, removedBefore }, state)
      const isShort = rows.length + countEmptyRows() - emptyBefore < page.pageSize
      const onlyRepeats = position.repeated > kept.length + changes.size
      const isLast = !rows.length || (endsOn === 'short' && isShort) || onlyRepeats
      if (!isNext) outdated = undefined
      Object.assign(state, position, { list: [...kept, ...newRows], nomore: isLast && !position.removed, loading: false })
      if (!newRows.length || reread?.wasAtEnd) await more(false)
    } catch (error) {
      if (turn !== requests) return
      console.error('A page of a list did not load', error)
      isStuck = true
      Object.assign(state, { loading: false, hasFailed: isAwaited, reason: reasonOf(error) })
    }
  }

  /** Set while the list shows rows that may be outdated, for example because related data was changed on another page. */
  let outdated: { keepsOrder: boolean; wasAtEnd: boolean } | undefined

  function readAgain(keepsOrder: boolean, isFromScratch = false) {
    if (!state.pageNo && !state.loading && !state.hasFailed) return
    // If the list was complete, the user may already be at its end and can't scroll further to load more. So after the reload, the next page
    // is requested automatically. If an earlier reload in the server's order hasn't succeeded, this one uses that order instead.
    outdated = { keepsOrder: keepsOrder && outdated?.keepsOrder !== false, wasAtEnd: outdated?.wasAtEnd || state.nomore || state.loading }
    void (isFromScratch ? restart() : request('loaded pages', true))
  }

  const user = useUserStore()
  watch(() => user.userId, () => readAgain(true, isPersonal))
  // A steady list only reloads if it still shows the rows of the previous user.
  const withRecovery = useRecovery(() => (state.hasFailed ? more() : (isSteady && !outdated) || readAgain(true)))
  const withUpdates = useRereading(
    (kind) => isSteady || readAgain(kind === 'comment'),
    () => state.pageNo > 0,
    // A change on this page, such as an unfollow, may remove a row from the server's list. So the next page starts one row earlier.
    () => (state.removed += 1),
  )

  /** Loads a page of results. If the server sends only a part of a large page, the rest is requested in parts of the same size. */
  async function loadRows(page: PageRequest<Row>): Promise<Row[]> {
    const isLarge = page.pageSize > state.actualSize
    const rows = await load(page)
    const most = rows.length
    let isMore = isLarge && most > 0
    while (isMore && rows.length < page.pageSize) {
      const next = await load({ pageNo: rows.length / most + 1, pageSize: most, offset: rows.length, last: rows.at(-1) })
      rows.push(...next)
      isMore = next.length === most
    }
    return rows
  }

  /** Rows that were added or removed since the list was last loaded from its start, by their keys. The value is undefined for removed rows. */
  const changes = new Map<unknown, Row | undefined>()

  function add(row: Row) {
    const own = shallowReactive(row)
    changes.set(keyOf(row), own)
    state.list = [own, ...state.list.filter((each) => keyOf(each) !== keyOf(row))]
  }

  function remove(gone: unknown) {
    // Also counts rows that aren't in the list, because loading a row twice is better than skipping a row.
    state.removed += 1
    changes.set(gone, undefined)
    state.list = state.list.filter((row) => keyOf(row) !== gone)
  }

  function addedRows(): Row[] {
    return [...changes.values()].filter((row) => row !== undefined).reverse()
  }

  function unknownAmong(rows: Row[], kept: readonly Row[]): Row[] {
    // Rows without a key are dropped, because `known` contains undefined.
    const known = new Set<unknown>([undefined, ...changes.keys(), ...kept.map(keyOf)])
    const fresh = rows.filter((row) => !known.has(keyOf(row)) && known.add(keyOf(row)))
    return renewShown(fresh)
  }

  const shownByKey = () => new Map(state.list.map((row) => [keyOf(row), row]))

  /** Copies the new values into the rows that the list already shows. Returns these rows instead of the given ones. */
  function renewShown(rows: Row[]): Row[] {
    const shown = shownByKey()
    return rows.map((row) => renewed(row, shown.get(keyOf(row))))
  }

  /** Returns the number of rows before the first one that the list already shows, or 0 if the list shows none of them. */
  function countAbove(rows: Row[]): number {
    const shown = shownByKey()
    return Math.max(rows.findIndex((row) => shown.has(keyOf(row))), 0)
  }

  /** Gives the rows the order in which the list shows them. New rows come last. */
  function sortAsShown(rows: Row[]) {
    const places = new Map(state.list.map((row, place) => [keyOf(row), place]))
    const placeOf = (row: Row) => places.get(keyOf(row)) ?? places.size
    rows.sort((one, other) => placeOf(one) - placeOf(other))
  }

  return state
}

/** Copies the new values into the existing object of a row, because other parts of the app may use this object. */
function renewed<Row extends object>(row: Row, shown?: Row): Row {
  if (!shown) return shallowReactive(row)
  for (const field of Object.keys(shown)) if (!(field in row)) Reflect.deleteProperty(shown, field)
  return Object.assign(shown, row)
}
