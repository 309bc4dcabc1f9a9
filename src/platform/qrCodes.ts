import { renderSVG } from 'uqr'

/** The address of a picture of this text as a QR code, sharp at every size. */
export function drawQrCode(text: string): string {
  return `data:image/svg+xml,${encodeURIComponent(renderSVG(text, { border: 2 }))}`
}
