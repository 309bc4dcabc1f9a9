import type { Component } from 'vue'

/**
 * The functions that load the code of each page, except the home page. Files whose names begin with a capital letter are left out, because
 * they aren't pages.
 */
export const pageFiles = import.meta.glob<{ default: Component }>([
  './{pages,pagesSub,couponSub,circleSub,petSub,chatSub,shopSub}/**/[a-z]*.vue',
  './components/customerHeader/customerHeader/customerHeader.vue',
  '!./pages/home/home.vue',
])
