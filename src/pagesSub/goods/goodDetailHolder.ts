/**
 * The description of the goods, as HTML. Through this variable, the goods form passes the text to the page that edits it, and gets the new
 * text back. After a reload of the app, the variable is empty.
 */
let info: string | undefined

export const getInfo = () => info
export function setInfo(html: string): void {
  info = html
}
