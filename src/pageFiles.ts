import type { Component } from 'vue'

/** The code of every page but the entry, by its file: a route IS its file, and what only a page uses lies beside it, with a capital letter. */
export const pageFiles = import.meta.glob<{ default: Component }>([
  './{pages,pagesSub,couponSub,circleSub,petSub,chatSub,shopSub}/**/[a-z]*.vue',
  './components/customerHeader/customerHeader/customerHeader.vue',
  '!./pages/home/home.vue',
])
