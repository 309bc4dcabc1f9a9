/**
 * Replaces the browser's icon for broken images with the app's own, see `img[data-broken]` in the styles. Safari also reports an error for
 * images without an address. Such images aren't marked.
 */
export function watchPictures(): void {
  const mark = ({ type, target }: Event) => {
    if (target instanceof HTMLImageElement) target.toggleAttribute('data-broken', type === 'error' && target.hasAttribute('src'))
  }
  for (const type of ['load', 'error']) document.addEventListener(type, mark, true)
}
