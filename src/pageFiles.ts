import type { Component } from 'vue'

/**
 * The functions that load the code of each page, except the home page. The key of a page is its route between "./" and ".vue". Other
 * components in these folders begin with a capital letter, so they aren't included.
 */
export const pageFiles = import.meta.glob<{ default: Component }>([
  './{pages,pagesSub,couponSub,circleSub,petSub,chatSub,shopSub}/**/[a-z]*.vue',
  './components/customerHeader/customerHeader/customerHeader.vue',
  '!./pages/home/home.vue',
])
