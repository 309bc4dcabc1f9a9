import type { Plugin } from 'vite'

/**
 * Lets the styles of pages come without holding up what is on the screen. While any style sheet is on its way, Safari gives new
 * elements no box and lets no other new sheet count: what a tap opens stays white or bare, and long lists take their first rows
 * for empty and never show them. A sheet for no medium holds nothing up, and it counts before the code that waits for it runs.
 * Safari would fetch it once more if the link itself were given another medium. Others would fetch it last, so only Safari, which
 * alone knows the question, gets it.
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
