import type { PageRequest } from '@/composables/usePagedList'

type Source<Row> = (page: { pageNo: number; pageSize: number }) => Promise<Row[]>

/** Combines several lists for `usePagedList`: all rows of the first list, then all rows of the second list, and so on. */
export function inTurn<Row>(...sources: Source<Row>[]) {
  const start = { source: 0, pageNo: 1 }
  /** The last returned page of results. `from` is where this page starts in the lists, and `next` is where the next page starts. */
  let place = { pageNo: 0, from: start, next: start }

  return async ({ pageNo, pageSize }: Pick<PageRequest<Row>, 'pageNo' | 'pageSize'>): Promise<Row[]> => {
    // Page 1 means that the list is reloaded. `place` is then replaced, so that an older request that is still running can't change the new one.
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
    // The position is only saved now, so that the whole page is loaded again if one of the requests above fails.
    Object.assign(own, { pageNo, from, next })
    return rows
  }
}
