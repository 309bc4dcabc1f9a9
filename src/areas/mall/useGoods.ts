import { shallowRef } from 'vue'
import type { GoodSort, ProductCard } from '@/api/goods'
import { usePagedList } from '@/composables/usePagedList'

interface Asked {
  pageNo: number
  pageSize: number
  order?: GoodSort['order']
  sort?: GoodSort['value']
}

/** A list of goods that the user can sort. Set `endsOn` to "empty" if the list can continue after a page of results that isn't full. */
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
