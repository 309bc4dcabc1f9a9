import { nextTick, shallowRef, watch, type ComputedRef, type ShallowRef } from 'vue'
import type { VirtualizerHandle } from 'virtua/vue'

type Handle = Pick<VirtualizerHandle, 'findItemIndex' | 'scrollOffset' | 'viewportSize'>

/**
 * The rows for a virtual list, so that what the reader sees stays put whatever changes around it, as long as `isHeld`.
 * The list keeps heights by position: a change above the view needs `shift`, and one below it has to come in a later tick.
 */
export function useSteadyRows<Row>(source: ComputedRef<Row[]>, list: Readonly<ShallowRef<Handle | null>>, keyOf: (row: Row) => unknown, isHeld = () => true) {
  const rows = shallowRef(source.value)
  const shift = shallowRef(false)

  /** Also to be called when the list has changed its size. */
  async function follow() {
    if (shift.value || rows.value === source.value) return
    const places = new Map(source.value.map((row, place) => [keyOf(row), place]))
    const first = list.value?.findItemIndex(list.value.scrollOffset) ?? 0
    const before = rows.value.findIndex((row, place) => place >= first && places.has(keyOf(row)))
    const seen = rows.value[before]
    const now = seen === undefined ? before : (places.get(keyOf(seen)) ?? before)
    if (now !== before && isHeld()) {
      // A list that moves its rows before it was first drawn never shows them.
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
