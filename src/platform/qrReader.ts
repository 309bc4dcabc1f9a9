// The reader's program comes with the detector, in the version that it expects.
import readerAddress from 'zxing-wasm/reader/zxing_reader.wasm?url'

/** Finds a QR code in a picture and gives its text. Phones that can't do that themselves fetch a reader first. */
export async function readQrCode(picture: ImageBitmap): Promise<string | undefined> {
  const [code] = await (await detector).detect(picture)
  return code?.rawValue
}

const detector = createDetector()

async function createDetector(): Promise<BarcodeDetector> {
  if (!('BarcodeDetector' in globalThis)) {
    const { prepareZXingModule } = await import('barcode-detector/polyfill')
    prepareZXingModule({ overrides: { locateFile: () => readerAddress } })
  }
  return new BarcodeDetector({ formats: ['qr_code'] })
}
