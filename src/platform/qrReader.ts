// `barcode-detector` installs the right version of `zxing-wasm`, so `package.json` doesn't list this package.
import readerAddress from 'zxing-wasm/reader/zxing_reader.wasm?url'
import { wishedSize, type Size } from './pictureSize'

/**
 * The maximum width and height of a picture in which the reader looks for a QR code, in pixels. Larger pictures are scaled down to this size,
 * which is enough for small codes and keeps the reader fast.
 */
const longestSide = 1600

/** Returns a function that reads the QR code in a picture. If the browser has no QR reader, loads one. */
export async function createQrReader(): Promise<(source: ImageBitmapSource, own: Size) => Promise<string | undefined>> {
  if (!('BarcodeDetector' in globalThis)) {
    const { prepareZXingModule } = await import('barcode-detector/polyfill')
    prepareZXingModule({ overrides: { locateFile: () => readerAddress } })
  }
  const detector = new BarcodeDetector({ formats: ['qr_code'] })
  return async (source, own) => {
    const { width, height } = wishedSize(own, { longestSide })
    const picture = await createImageBitmap(source, { resizeWidth: width, resizeHeight: height })
    const [code] = await detector.detect(picture).finally(() => picture.close())
    return code?.rawValue
  }
}
