import { shallowRef } from 'vue'
import type { GoodSort, ProductCard } from '@/api/goods'
import { usePagedList } from '@/composables/usePagedList'

interface Asked {
  pageNo: number
  pageSize: number
  order?: GoodSort['order']
  sort?: GoodSort['value']
}

/** A list of goods that the user can sort. `endsOn` must be "empty" if the server can send a page with fewer goods before the end of the list. */
export function useGoods(load: (asked: Asked) => Promise<ProductCard[]>, endsOn?: 'empty') {
  const goodSort = shallowRef<GoodSort>()
  const goods = usePagedList<ProductCard>(
    ({ pageNo, pageSize }) => load({ pageNo, pageSize, order: goodSort.value?.order, sort: goodSort.value?.value }),
    { key: 'id', endsOn },
  )

  function changeGoodSort(choice?: GoodSort) {
    goodSort.value = choice
    void goods.restart()
  }

  return { goodSort, goods, changeGoodSort }
}
