import type { Plugin } from 'vite'

/**
 * Prevents white pages in Safari. While a style sheet is loading, Safari doesn't show new elements. So each style sheet has the media type
 * "not all" until its file has loaded: style sheets of this type don't have this effect.
 */
export function styles(): Plugin {
  const isNamed = 'link.href = dep.href;'
  // Only Safari supports `hanging-punctuation`. Other browsers would load style sheets of the type "not all" last. The code changes the
  // type in `link.sheet`, because Safari would load the file again after a change of `link.media`.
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
