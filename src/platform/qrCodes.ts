import { renderSVG, type QrCodeGenerateOptions } from 'uqr'

/** The address of a picture of this text as a QR code, sharp at every size. */
export function drawQrCode(text: string, options: QrCodeGenerateOptions = { border: 2 }): string {
  return `data:image/svg+xml,${encodeURIComponent(renderSVG(text, options))}`
}
