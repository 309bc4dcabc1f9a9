/** The description of the goods that are being edited, for the page on which it is written and back. After a reload there is none. */
let info: string | undefined

export const getInfo = () => info
export function setInfo(html: string): void {
  info = html
}
