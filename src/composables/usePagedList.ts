import { shallowReactive, watch } from 'vue'
import { useUserStore } from '@/store/modules/user'
import { reasonOf } from '@/utils/reasonOf'
import { countEmptyRows } from '@/utils/tidied'
import { useRecovery } from './useRecovery'
import { useRereading } from './useRereading'

/** What a loader is told. `offset` and `last` are for servers that don't count in pages. */
export interface PageRequest<Row> {
  pageNo: number
  pageSize: number
  offset: number
  last?: Row
}

export interface Paged<Row> {
  /** A field of a row can be changed in place; the list itself changes through the functions below. */
  list: readonly Row[]
  /** The last page that came, 0 before the first. */
  pageNo: number
  pageSize: number
  loading: boolean
  nomore: boolean
  /** What the reader has asked for or waits for didn't come. From then on only they ask again. */
  hasFailed: boolean
  /** What the server has said about the failure, empty where it gave no answer. */
  reason?: string
  /** Asks the same question again; the old rows stay until the answer is there. */
  refresh(): Promise<void>
  /** Asks another question (a keyword, a group, a user): the old rows go at once. */
  restart(): Promise<void>
  /** Asks for the next page, once the list was started. */
  more(isByUser?: boolean): Promise<void>
  /** Puts a row first that the user has just made. */
  add(row: Row): void
  remove(key: unknown): void
}

interface Options<Row> {
  key: keyof Row | ((row: Row) => unknown)
  pageSize?: number
  /** What ends the list: a page with fewer rows than asked for, or only one without any. */
  endsOn?: 'short' | 'empty'
  /** The rows belong to the user, so the next one never sees them. */
  isPersonal?: boolean
  /** What was changed elsewhere is no reason to ask again: the server would pick other rows. */
  isSteady?: boolean
}

/** Of a longer list only so many rows are read again. */
const mostRows = 500

/**
 * A list that loads page by page. No row is skipped and none comes twice, also when rows are removed or added
 * meanwhile, here or by others. An answer that was asked for before the latest `refresh` or `restart` changes nothing.
 *
 * It is read again, as far as it was there, when something of its kind was changed elsewhere, and when somebody else logs in, whose
 * likes and follows are others. After a login or a comment the rows keep their order, since the reader comes back to them. A row that
 * comes again is the same object as before, for all who hold it. Until the answer is there, and when none comes, the list stays as it was.
 *
 * A change that is made on the list's own page doesn't have it read again. It may take a row out of what the server tells while the row
 * stays in sight (a follow or a like that is taken back), so the next page then begins one row earlier.
 *
 * `load` only reads, and may run twice for one page. Its kind is known by the calls that it makes before its first `await`; later ones
 * don't count.
 */
export function usePagedList<Row extends object>(
  load: (page: PageRequest<Row>) => Promise<Row[]>,
  { key, pageSize = 10, endsOn = 'short', isPersonal = false, isSteady = false }: Options<Row>,
): Paged<Row> {
  const keyOf = typeof key === 'function' ? key : (row: Row) => row[key]
  const state: Paged<Row> = shallowReactive({
    list: [],
    pageNo: 0,
    pageSize,
    loading: false,
    nomore: false,
    hasFailed: false,
    refresh: () => ask({ isRefresh: true }),
    restart,
    more,
    add,
    remove,
  })

  /** What the user did since the last refresh: a row of their own, or nothing in place of a removed one. */
  const changes = new Map<unknown, Row | undefined>()
  /** So many rows come with a page: some servers decide that by themselves. */
  let size = pageSize
  /** So many rows at most have left the server's list since the last page. The later ones have moved up, so the next page begins earlier. */
  let removed = 0
  /** So many rows have come since the last new one. Once they are more than the list has, the server only repeats itself. */
  let repeated = 0
  let lastTurn = 0

  /** The rows are as they were before a change, or carry the marks of who was logged in before. */
  let isOutdated = false
  /** When they are read again, the ones that are there keep their order. */
  let keepsPlaces = false
  /** The reader was at the end when they became outdated. Nobody scrolls there a second time, so the rest is asked for at once. */
  let wasAtEnd = false
  /** The latest request failed, perhaps one of which the reader knows nothing. */
  let isStuck = false

  const user = useUserStore()
  watch(() => user.userId, () => readAgain(true, isPersonal))
  const reading = useRereading((kind) => isSteady || readAgain(kind === 'comment'), () => state.pageNo > 0, () => (removed += 1))
  const recovering = useRecovery(() => (state.hasFailed ? more() : isSteady || readAgain(true)))

  function readAgain(isInPlace: boolean, isFromScratch = false) {
    if (!state.pageNo && !state.loading && !state.hasFailed) return
    keepsPlaces = isInPlace
    isOutdated = true
    wasAtEnd ||= state.nomore || state.loading
    void (isFromScratch ? restart() : ask({ isInBackground: true }))
  }

  function restart() {
    Object.assign(state, { list: [], pageNo: 0, nomore: false })
    return ask({ isRefresh: true })
  }

  async function more(isByUser = true) {
    const isStarted = state.pageNo > 0 || state.hasFailed
    if (!isStarted || state.loading || (state.nomore && !isOutdated)) return
    if (isByUser || !isStuck) await ask()
    else state.hasFailed = true
  }

  /** Asks for the next page, or for page 1 again (`isRefresh`); where the rows are outdated, for all that are there. Nobody waits for what is asked in the background. */
  async function ask({ isRefresh = false, isInBackground = false } = {}) {
    const turn = (lastTurn += 1)
    const isReread = isOutdated && !isRefresh
    const isAfresh = isReread || isRefresh

    const pages = isReread ? Math.max(Math.ceil(Math.min(state.list.length, mostRows) / size), 1) : 1
    const wanted = isReread ? pages * size : pageSize
    const offset = isAfresh ? 0 : Math.max(0, state.pageNo * size - removed)
    const pageNo = Math.floor(offset / size) + 1
    const last = isAfresh ? undefined : state.list.at(-1)

    const caughtUp = removed
    const wasWaitedFor = !isInBackground || state.hasFailed || !state.pageNo
    if (isAfresh) changes.clear()
    isStuck = false
    const emptyBefore = countEmptyRows()
    Object.assign(state, { loading: true, hasFailed: false })
    try {
      const rows = await recovering(() => reading(() => loadPages(pages, { pageNo, pageSize: wanted, offset, last })))
      if (turn !== lastTurn) return
      const kept = isAfresh ? ownRows() : state.list
      const fresh = unknownAmong(rows, kept)
      if (isReread && keepsPlaces) sortLike(state.list, fresh)

      removed -= caughtUp
      // Rows that moved while this page was on its way may have slipped into the page before.
      if (removed) removed += size
      repeated = fresh.length || caughtUp ? 0 : repeated + rows.length

      const isShort = rows.length + countEmptyRows() - emptyBefore < wanted
      const isLastPage = !rows.length || (endsOn === 'short' && isShort) || repeated > kept.length + changes.size
      const nomore = isLastPage && !removed

      if (!isReread) size = Math.max(size, rows.length)
      const lastPage = isReread ? Math.max(Math.floor(rows.length / size), 1) : pageNo
      const mustGoOn = !fresh.length || (isReread && wasAtEnd)
      if (isAfresh) isOutdated = keepsPlaces = wasAtEnd = false
      Object.assign(state, { list: [...kept, ...fresh], pageNo: lastPage, nomore, loading: false })
      if (mustGoOn) await more(false)
    } catch (error) {
      if (turn !== lastTurn) return
      console.error('A page of a list did not load', error)
      isStuck = true
      Object.assign(state, { loading: false, hasFailed: wasWaitedFor, reason: reasonOf(error) })
    }
  }

  /** Of many rows at once a server may give fewer; the others come in parts of that size. */
  async function loadPages(count: number, first: PageRequest<Row>): Promise<Row[]> {
    const rows = await load(first)
    const most = rows.length
    let isMore = count > 1 && most > 0
    while (isMore && rows.length < first.pageSize) {
      const next = await load({ pageNo: rows.length / most + 1, pageSize: most, offset: rows.length, last: rows.at(-1) })
      rows.push(...next)
      isMore = next.length === most
    }
    return rows
  }

  function ownRows(): Row[] {
    return [...changes.values()].filter((row) => row !== undefined).reverse()
  }

  /** What the reader looks at stays in its place; rows that are new to them come last. */
  function sortLike(before: readonly Row[], rows: Row[]) {
    const places = new Map(before.map((row, place) => [keyOf(row), place]))
    const placeOf = (row: Row) => places.get(keyOf(row)) ?? before.length
    rows.sort((one, other) => placeOf(one) - placeOf(other))
  }

  function unknownAmong(rows: Row[], kept: readonly Row[]): Row[] {
    // A row that nothing names can be neither opened nor told from others.
    const known = new Set<unknown>([undefined, ...changes.keys(), ...kept.map(keyOf)])
    const fresh = rows.filter((row) => !known.has(keyOf(row)) && known.add(keyOf(row)))
    const shown = new Map(state.list.map((row) => [keyOf(row), row]))
    return fresh.map((row) => renewed(row, shown.get(keyOf(row))))
  }

  function add(row: Row) {
    const own = shallowReactive(row)
    changes.set(keyOf(row), own)
    state.list = [own, ...state.list.filter((each) => keyOf(each) !== keyOf(row))]
  }

  function remove(gone: unknown) {
    // Also counts where the row isn't shown: better some known rows again than one that never comes.
    removed += 1
    changes.set(gone, undefined)
    state.list = state.list.filter((row) => keyOf(row) !== gone)
  }

  return state
}

/** The row that is shown, with all that the server says now and nothing else. */
function renewed<Row extends object>(row: Row, shown?: Row): Row {
  if (!shown) return shallowReactive(row)
  for (const field of Object.keys(shown)) if (!(field in row)) Reflect.deleteProperty(shown, field)
  return Object.assign(shown, row)
}
