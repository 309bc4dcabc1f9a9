import type { PageRequest } from '@/composables/usePagedList'

type Source<Row> = (page: { pageNo: number; pageSize: number }) => Promise<Row[]>

/** Loads several lists as one for `usePagedList`: each begins where the one before it has ended. The last page is an empty one. */
export function inTurn<Row>(...sources: Source<Row>[]) {
  const start = { source: 0, pageNo: 1 }
  /** Where the latest page began, in case it is asked for again, and where the next one begins. */
  let place = { pageNo: 0, from: start, next: start }

  return async ({ pageNo, pageSize }: Pick<PageRequest<Row>, 'pageNo' | 'pageSize'>): Promise<Row[]> => {
    // A list that begins again leaves an older request its own place.
    if (pageNo === 1) place = { pageNo: 0, from: start, next: start }
    const own = place
    const from = pageNo === own.pageNo ? own.from : own.next
    const next = { ...from }
    const rows: Row[] = []
    for (let isFull = false; !isFull; ) {
      const load = sources[next.source]
      if (!load) break
      const page = await load({ pageNo: next.pageNo, pageSize })
      rows.push(...page)
      isFull = page.length >= pageSize
      Object.assign(next, isFull ? { pageNo: next.pageNo + 1 } : { source: next.source + 1, pageNo: 1 })
    }
    // Only now: what has failed on the way is asked for again.
    Object.assign(own, { pageNo, from, next })
    return rows
  }
}
