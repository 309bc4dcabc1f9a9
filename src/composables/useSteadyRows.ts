import { nextTick, shallowRef, watch, type ComputedRef, type ShallowRef } from 'vue'
import type { VirtualizerHandle } from 'virtua/vue'

type Handle = Pick<VirtualizerHandle, 'findItemIndex' | 'scrollOffset' | 'viewportSize'>

/**
 * Passes rows to a virtual list. While `isHeld` returns true, the visible rows don't move when other rows are added or removed.
 *
 * The list assumes that rows are only added or removed at its end or, if `shift` is set, only at its start. So changes above the visible rows
 * are passed first, with `shift`. Changes below follow in the next tick.
 */
export function useSteadyRows<Row>(source: ComputedRef<Row[]>, list: Readonly<ShallowRef<Handle | null>>, keyOf: (row: Row) => unknown, isHeld = () => true) {
  const rows = shallowRef(source.value)
  const shift = shallowRef(false)

  /** Passes the latest rows to the list. Must also be called when the size of the list has changed. */
  async function follow() {
    if (shift.value || rows.value === source.value) return
    const places = new Map(source.value.map((row, place) => [keyOf(row), place]))
    const first = list.value?.findItemIndex(list.value.scrollOffset) ?? 0
    const before = rows.value.findIndex((row, place) => place >= first && places.has(keyOf(row)))
    const seen = rows.value[before]
    const now = seen === undefined ? before : (places.get(keyOf(seen)) ?? before)
    if (now !== before && isHeld()) {
      // A list that gets `shift` before its first drawing never shows its rows, so the new rows wait for the next call of `follow`.
      if (!list.value?.viewportSize) return
      shift.value = true
      rows.value = [...source.value.slice(0, now), ...rows.value.slice(before)]
      await nextTick()
      shift.value = false
    }
    rows.value = source.value
  }
  watch(source, follow)
  return { rows, shift, follow }
}
