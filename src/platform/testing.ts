import { mount } from '@vue/test-utils'
import { defineComponent, h } from 'vue'
import { pageKey } from './page'
import { openPage, topPage } from './pageStack'

/** For tests: opens a page, runs `make` in a component on it, and returns the result and the component. */
export function makeOnPage<Made>(make: () => Made) {
  openPage('page')
  let made: Made | undefined
  const Page = defineComponent(() => {
    made = make()
    return () => h('p')
  })
  const page = mount(Page, { global: { provide: { [pageKey as symbol]: topPage() } } })
  if (!made) throw new Error('`make` returned nothing')
  return { made, page }
}
