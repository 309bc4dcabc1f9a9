import type { Plugin } from 'vite'

/**
 * Prevents white pages in Safari. While a style sheet is loading, Safari neither lays out new elements nor applies other new style sheets.
 * Without this plugin, a page would stay white for a while after it was opened, and long lists would never show their first rows.
 *
 * A style sheet with the media type "not all" doesn't have this effect. So each style sheet starts with this type. When its file has loaded,
 * and before the page's code runs, the type becomes "all". The new type is set in `link.sheet`, because a change of `link.media` would make
 * Safari load the file again. Other browsers load style sheets of the type "not all" last. So this is only done in Safari, which the code
 * recognises by its support for `hanging-punctuation`.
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
