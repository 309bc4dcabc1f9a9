/** Whether some element fits, looking from the end; what is no list has none. */
export function someLast<Item>(list: readonly Item[] | undefined, fits: (item: Item) => boolean): boolean {
  return Array.isArray(list) && list.findLastIndex((item: Item) => fits(item)) >= 0
}
