import type { Plugin } from 'vite'

/**
 * Loads the style sheets of a page without blocking the screen. While any style sheet loads, Safari lays out no new elements and
 * applies no other new style sheet: a page opened by a tap stays white, and long lists never show their first rows.
 *
 * A style sheet with the media type "not all" doesn't block. So each one starts with that type. As soon as the file has loaded, and
 * before the page's code runs, the type becomes "all". It is changed in `link.sheet`: a change of `link.media` would make Safari load the
 * file again. Other browsers load style sheets of the type "not all" last, so this is done in Safari only, which is recognised by its
 * support for `hanging-punctuation`.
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
