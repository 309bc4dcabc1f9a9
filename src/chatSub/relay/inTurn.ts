import type { PageRequest } from '@/composables/usePagedList'

type Source<Row> = (page: { pageNo: number; pageSize: number }) => Promise<Row[]>

/** Combines several lists for `usePagedList`: all rows of the first list, then all rows of the second list, and so on. */
export function inTurn<Row>(...sources: Source<Row>[]) {
  const start = { source: 0, pageNo: 1 }
  /** The last returned page of results. `from` is where this page starts in the lists, and `next` is where the next page starts. */
  let place = { pageNo: 0, from: start, next: start }

  return async ({ pageNo, pageSize }: Pick<PageRequest<Row>, 'pageNo' | 'pageSize'>): Promise<Row[]> => {
    // Page 1 means that the list is reloaded. The new `place` can't be changed by an older request that is still running.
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
    // The position is only saved now. If a request fails, the whole page is loaded again.
    Object.assign(own, { pageNo, from, next })
    return rows
  }
}
