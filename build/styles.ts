import type { Plugin } from 'vite'

/**
 * Prevents white pages in Safari, which doesn't show new elements while a style sheet is loading. Style sheets of the media type "not all"
 * don't have this effect, so each style sheet of a dynamic import has this type until its file has loaded.
 */
export function styles(): Plugin {
  const isNamed = 'link.href = dep.href;'
  // This code only runs in Safari, the only browser that supports `hanging-punctuation`. Other browsers would load style sheets of the type
  // "not all" last. The type is changed back in `link.sheet`, because Safari would load the file again after a change of `link.media`.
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
