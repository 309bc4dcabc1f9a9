import type { Component } from 'vue'

/**
 * The code of every page except the home page, by the path of its file, which is also its route. Files that only belong to a page begin
 * with a capital letter, so they don't match.
 */
export const pageFiles = import.meta.glob<{ default: Component }>([
  './{pages,pagesSub,couponSub,circleSub,petSub,chatSub,shopSub}/**/[a-z]*.vue',
  './components/customerHeader/customerHeader/customerHeader.vue',
  '!./pages/home/home.vue',
])
