/**
 * Gives every picture that can't be shown one quiet look in place of the browser's torn sheet, until it gets another
 * address: see `img[data-broken]` in the styles. Safari also reports those that have no address.
 */
export function watchPictures(): void {
  const mark = ({ type, target }: Event) => {
    if (target instanceof HTMLImageElement) target.toggleAttribute('data-broken', type === 'error' && target.hasAttribute('src'))
  }
  for (const type of ['load', 'error']) document.addEventListener(type, mark, true)
}
