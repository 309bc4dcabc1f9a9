import { computed, ref, shallowRef, watch } from 'vue'
import type { ProductSku } from '@/api/goods'

interface SkuOption {
  /** The value's id. */
  value: string
  label: string
}

interface SkuGroup {
  /** The spec's id. */
  gid: string
  label: string
  options: SkuOption[]
}

/** Lets the user choose a variant of the goods: one value for each spec, such as a colour and a size. */
export function useSkus(skuState: () => readonly ProductSku[]) {
  /** The ids of the values of each variant, in the order of the specs. */
  const rowValues = computed(() => skuState().map(({ groupValId }) => groupValId.split('_')))
  const skuGroups = computed(() => readGroups(skuState()))

  /** The id of the selected value of each spec, or '' if no value is selected. */
  const picks = shallowRef<readonly string[]>([])
  const count = ref(1)

  // Loading the variants again keeps the selection if it still fits the specs.
  watch(skuGroups, (groups) => picks.value.length === groups.length && picks.value.every(isKnown) || preselect(), { immediate: true, flush: 'sync' })
  function isKnown(pick: string, place: number) {
    return !pick || skuGroups.value[place]?.options.some(({ value }) => value === pick)
  }
  function preselect() {
    const first = skuState().findIndex(({ stock }) => stock > 0)
    picks.value = rowValues.value[first] ?? skuGroups.value.map(() => '')
  }

  const groupList = computed(() => skuGroups.value.map((group, place) => {
    const stocks = stocksBeside(place)
    return { ...group, options: group.options.map((option) => ({ ...option, stock: stocks.get(option.value) ?? 0 })) }
  }))

  /**
   * Returns the stock of each value of a spec, in combination with the values selected in the other specs. Uses only one loop, because there may
   * be thousands of variants.
   */
  function stocksBeside(place: number) {
    const others = [...picks.value.entries()].filter(([other, pick]) => pick && other !== place)
    const stocks = new Map<string, number>()
    const rows = skuState()
    rowValues.value.forEach((values, row) => {
      const value = values[place]
      if (value && others.every(([other, pick]) => values[other] === pick)) stocks.set(value, (stocks.get(value) ?? 0) + (rows[row]?.stock ?? 0))
    })
    return stocks
  }

  const isComplete = computed(() => picks.value.length > 0 && picks.value.every(Boolean))
  const sku = computed(() => {
    if (!isComplete.value) return
    return skuState()[rowValues.value.findIndex((values) => picks.value.every((pick, place) => values[place] === pick))]
  })
  const pickStr = computed(() => {
    if (!isComplete.value) return '请选择'
    return skuGroups.value.map(({ options }, place) => options.find(({ value }) => value === picks.value[place])?.label).join('/')
  })

  /** Selects a value, or deselects it if it is selected already. */
  function chooseGroup({ value }: SkuOption, place: number) {
    const isPicked = picks.value[place] === value
    picks.value = picks.value.map((pick, each) => (each !== place ? pick : isPicked ? '' : value))
    if (!isPicked) count.value = 1
  }

  function skuCheck() {
    if (!skuState().length || sku.value) return
    const missing = skuGroups.value.filter((_, place) => !picks.value[place])
    throw new Error(`请选择：${missing.map(({ label }) => label).join()}`)
  }

  return { skuGroups, picks, count, groupList, sku, pickStr, chooseGroup, skuCheck }
}

/** Returns the specs with their values, in the order of the variants. */
function readGroups(rows: readonly ProductSku[]): SkuGroup[] {
  const groups = new Map<string, { label: string; options: Map<string, SkuOption> }>()
  for (const { groupKeyId, groupValId, groupSpace } of rows) {
    const [values, pairs] = [groupValId.split('_'), groupSpace.split(';')]
    groupKeyId.split('_').forEach((gid, place) => {
      const [name = '', label = ''] = pairs[place]?.split(':') ?? []
      const value = values[place] ?? ''
      const group = groups.get(gid) ?? { label: name, options: new Map<string, SkuOption>() }
      groups.set(gid, group)
      group.options.set(value, { value, label })
    })
  }
  return [...groups].map(([gid, { label, options }]) => ({ gid, label, options: [...options.values()] }))
}
