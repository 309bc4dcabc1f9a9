/** The description of the goods, passed from the goods form to the page that edits it, and back. A reload deletes it. */
let info: string | undefined

export const getInfo = () => info
export function setInfo(html: string): void {
  info = html
}
