/** Sets the attribute `data-broken` on images that can't be loaded. The styles then show the app's own icon. */
export function watchPictures(): void {
  const mark = ({ type, target }: Event) => {
    // Safari also reports an error for images without an address.
    if (target instanceof HTMLImageElement) target.toggleAttribute('data-broken', type === 'error' && target.hasAttribute('src'))
  }
  for (const type of ['load', 'error']) document.addEventListener(type, mark, true)
}
