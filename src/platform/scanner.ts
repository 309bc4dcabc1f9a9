import { openFetched } from './layers'

/** Opens the QR scanner. Returns the text of the first QR code that the scanner finds, or undefined if it finds none. */
export const scanQrCode = () => openFetched<string>(import('./QrScanner.vue'))
