/** The description of the goods. The goods form passes it to the page that edits it, and gets it back the same way. A reload deletes it. */
let info: string | undefined

export const getInfo = () => info
export function setInfo(html: string): void {
  info = html
}
