import { openLayer } from './layers'

/** Opens the scanner and gives the text of the first QR code it sees, or nothing when the user leaves it. */
export async function scanQrCode(): Promise<string | undefined> {
  const { default: QrScanner } = await import('./QrScanner.vue')
  return openLayer<string>(QrScanner)
}
