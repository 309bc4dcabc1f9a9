/**
 * Sets the attribute `data-broken` on images that can't be loaded, so that the styles show the app's own icon instead of the browser's.
 * Images without an address don't get the attribute, although Safari reports an error for them, too.
 */
export function watchPictures(): void {
  const mark = ({ type, target }: Event) => {
    if (target instanceof HTMLImageElement) target.toggleAttribute('data-broken', type === 'error' && target.hasAttribute('src'))
  }
  for (const type of ['load', 'error']) document.addEventListener(type, mark, true)
}
