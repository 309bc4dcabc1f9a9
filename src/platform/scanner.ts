import { openFetched } from './layers'

/** Opens the scanner and gives the text of the first QR code it sees, or nothing when the user leaves it. */
export const scanQrCode = () => openFetched<string>(import('./QrScanner.vue'))
