import { shallowRef } from 'vue'
import type { GoodSort, ProductCard } from '@/api/goods'
import { usePagedList } from '@/composables/usePagedList'

interface Asked {
  pageNo: number
  pageSize: number
  order?: GoodSort['order']
  sort?: GoodSort['value']
}

/** A list of goods in the order that the user chooses. Where the server fills its pages unevenly, only an empty one ends it. */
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
