import { scanQrCode } from '@/platform/scanner'

/** Reads a QR code with the camera or from a picture; leaving the scanner rejects. */
export async function scanCode(): Promise<{ result: string }> {
  const result = await scanQrCode()
  if (result === undefined) throw new Error('已取消')
  return { result }
}
