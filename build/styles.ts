import type { Plugin } from 'vite'

/**
 * Loads the styles of a page without holding up what is on the screen. While any style sheet loads, Safari lays out no new elements
 * and applies no other new sheet: what a tap opens stays white, and long lists never show their first rows. A sheet for the medium
 * "not all" holds nothing up. Once it has come, it is made to count for all, before the code of the page runs. That is done on the
 * sheet: changing the link would make Safari fetch it again. Other browsers fetch such sheets last, so only Safari gets them, which
 * alone supports `hanging-punctuation`.
 */
export function styles(): Plugin {
  const isNamed = 'link.href = dep.href;'
  const aside = `if (isCss && CSS.supports('hanging-punctuation', 'first')) {
    Object.assign(link, { media: 'not all', fetchPriority: 'high' });
    link.addEventListener('load', () => { link.sheet.media.mediaText = 'all' }, { once: true });
  }`
  return {
    name: 'styles',
    transform(code, id) {
      if (!id.includes('vite/preload-helper')) return
      if (!code.includes(isNamed)) throw new Error('The place where styles are fetched was not found')
      return code.replace(isNamed, `${isNamed} ${aside}`)
    },
  }
}
