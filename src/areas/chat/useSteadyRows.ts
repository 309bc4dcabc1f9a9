import { nextTick, shallowRef, watch, type ComputedRef, type ShallowRef } from 'vue'
import type { VirtualizerHandle } from 'virtua/vue'

/**
 * The rows for a virtual list, so that what the reader sees stays put whatever changes around it. The list keeps heights by
 * position: a change above the view needs `shift`, and one below it has to come in a later tick.
 */
export function useSteadyRows<Row extends { id: string }>(source: ComputedRef<Row[]>, list: Readonly<ShallowRef<VirtualizerHandle | null>>) {
  const rows = shallowRef(source.value)
  const shift = shallowRef(false)

  /** Also to be called when the list has changed its size. */
  async function follow() {
    if (shift.value || rows.value === source.value) return
    const places = new Map(source.value.map(({ id }, place) => [id, place]))
    const first = list.value?.findItemIndex(list.value.scrollOffset) ?? 0
    const was = rows.value.findIndex(({ id }, place) => place >= first && places.has(id))
    const is = places.get(rows.value[was]?.id ?? '') ?? was
    if (is !== was) {
      // A list that moves its rows before it was first drawn never shows them.
      if (!list.value?.viewportSize) return
      shift.value = true
      rows.value = [...source.value.slice(0, is), ...rows.value.slice(was)]
      await nextTick()
      shift.value = false
    }
    rows.value = source.value
  }
  watch(source, follow)
  return { rows, shift, follow }
}
