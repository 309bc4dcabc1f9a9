import type { Plugin } from 'vite'

/**
 * Loads the style sheets of a page without blocking the screen. While any style sheet loads, Safari lays out no new elements and
 * applies no other new style sheet: a page opened by a tap stays white, and long lists never show their first rows.
 *
 * A style sheet for the media type "not all" doesn't block. So it is loaded with that type and switched to "all" once it is there,
 * before the page's code runs. The type is changed on the sheet, since a change of the link would make Safari load the file again.
 * Other browsers load such style sheets last, so only Safari gets them: it is the only browser that supports `hanging-punctuation`.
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
      if (!code.includes(isNamed)) throw new Error('Vite loads style sheets differently now: build/styles.ts has to be adapted')
      return code.replace(isNamed, `${isNamed} ${aside}`)
    },
  }
}
