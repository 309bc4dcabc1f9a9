/** A page of results, as it is requested from the server. */
export interface Page {
  pageNo: number
  pageSize: number
  /** The number of rows before this page. */
  offset: number
}

/** How much of a server's list has been loaded. */
export interface ListPosition {
  list: readonly unknown[]
  /** The number of the page that was loaded most recently. 0 if no page is loaded yet. */
  pageNo: number
  /** The number of rows that the app requests for one page. */
  pageSize: number
  /** The number of rows in a full page. Larger than `pageSize` if the server ignores `pageSize` and sends more. */
  actualSize: number
  /** How many rows earlier the next page must start, because rows may have been removed from the server's list. */
  removed: number
  /** How many rows were received since the last page that contained a new row or started earlier because of `removed`. */
  repeated: number
}

/**
 * The maximum number of rows that are loaded again when a list is updated, rounded up to full pages. The rest is loaded when the user
 * scrolls there.
 */
const mostRows = 500

export const firstPage = (pageSize: number): Page => ({ pageNo: 1, pageSize, offset: 0 })

/**
 * Returns the next page to request. If rows were removed, the later rows have moved up, so the next page starts earlier and may repeat some
 * rows.
 */
export function nextPage({ pageNo, pageSize, actualSize, removed }: ListPosition): Page {
  const offset = Math.max(0, pageNo * actualSize - removed)
  return { pageNo: Math.floor(offset / actualSize) + 1, pageSize, offset }
}

/** Returns one large page with all loaded rows, up to about `mostRows`, so that one request can reload them. */
export function loadedPages({ list, actualSize }: ListPosition): Page {
  const pages = Math.max(Math.ceil(Math.min(list.length, mostRows) / actualSize), 1)
  return firstPage(pages * actualSize)
}

interface Received {
  rows: number
  newRows: number
  /** The value of `removed` when the page was requested. */
  removedBefore: number
}

/** Returns how much of the list has been loaded after the response for `page`. */
export function positionAfter(page: Page, { rows, newRows, removedBefore }: Received, { actualSize, removed, repeated }: ListPosition) {
  // True for a large page from `loadedPages`, which has the rows of several normal pages.
  const isLarge = page.pageSize > actualSize
  const removedMeanwhile = removed - removedBefore
  return {
    pageNo: isLarge ? Math.max(Math.floor(rows / actualSize), 1) : page.pageNo,
    actualSize: isLarge ? actualSize : Math.max(actualSize, rows),
    // If a row was removed during the request, another row may have moved to an earlier page. So the next request goes back by a page.
    removed: removedMeanwhile && removedMeanwhile + actualSize,
    repeated: newRows || removedBefore ? 0 : repeated + rows,
  }
}
