/**
 * The description of the goods, as HTML. The goods form and the page for editing the description exchange the text here. Undefined after a
 * reload.
 */
let info: string | undefined

export const getInfo = () => info
export function setInfo(html: string): void {
  info = html
}
