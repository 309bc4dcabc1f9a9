const fontSize = 32
const height = 44
let ruler: CanvasRenderingContext2D | null | undefined

/** Draws a mention as a picture, which can be part of a text. CSS scales it to the font size. */
export function drawChip(userName: string): { src: string; style: string } {
  const text = `@${userName}`
  ruler ??= document.createElement('canvas').getContext('2d')
  const style = getComputedStyle(document.body)
  const { fontFamily } = style
  if (ruler) ruler.font = `${fontSize}px ${fontFamily}`
  const width = Math.ceil(ruler?.measureText(text).width ?? text.length * fontSize) + 2
  const escaped = text.replace(/[&<>"']/g, (letter) => `&#${letter.charCodeAt(0)};`)
  const family = fontFamily.replaceAll('"', "'")
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
    `<text x="0" y="33" font-size="${fontSize}" font-family="${family}" fill="${style.getPropertyValue('--link')}" xml:space="preserve">${escaped}</text></svg>`
  return { src: `data:image/svg+xml,${encodeURIComponent(svg)}`, style: `aspect-ratio: ${width} / ${height}` }
}
