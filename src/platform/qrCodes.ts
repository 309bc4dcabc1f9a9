import { renderSVG, type QrCodeGenerateOptions } from 'uqr'

/** Returns the address of an image that shows the text as a QR code. It is sharp at every size. */
export function drawQrCode(text: string, options: QrCodeGenerateOptions = { border: 2 }): string {
  return `data:image/svg+xml,${encodeURIComponent(renderSVG(text, options))}`
}
