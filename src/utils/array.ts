/** Returns whether `fits` returns true for any element. The search begins at the end of the list. Returns false if `list` isn't a list. */
export function someLast<Item>(list: readonly Item[] | undefined, fits: (item: Item) => boolean): boolean {
  return Array.isArray(list) && list.findLastIndex((item: Item) => fits(item)) >= 0
}
