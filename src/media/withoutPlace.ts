/**
 * Removes the place that a phone's camera has written into a photo or a video. Everybody who sees an uploaded file can also download it, and
 * most pictures of pets are taken at home. Other files, and files that can't be read, are returned unchanged.
 */
export async function withoutPlace(file: Blob): Promise<Blob> {
  try {
    const head = new DataView(await file.slice(0, 8).arrayBuffer())
    if (head.getUint16(0) === 0xffd8) return await replace(file, 0, searchedBytes, clearExif)
    if (nameOf(head) === 'ftyp') return await replace(file, ...(await findMoov(file)), clearMoov)
  } catch (error) {
    console.warn('Could not remove the place from a photo or video', error)
  }
  return file
}

async function replace(file: Blob, start: number, end: number, clear: (part: ArrayBuffer) => void): Promise<Blob> {
  const part = await file.slice(start, end).arrayBuffer()
  clear(part)
  return new Blob([file.slice(0, start), part, file.slice(end)], { type: file.type })
}

/** Only the start of a JPEG is searched for EXIF data, which has at most 64 KB. */
const searchedBytes = 2 ** 17
/** The EXIF tag that contains the position of the GPS data. */
const gpsTag = 0x8825
/** The size of a value in bytes for each EXIF data type. For example, type 3 is a number with 2 bytes. */
const sizes = [0, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8]

/** Overwrites the place in the EXIF data with zeros. The other data stays, because browsers need it to show the photo upright. */
function clearExif(jpeg: ArrayBuffer): void {
  const exif = findExif(new DataView(jpeg))
  if (!exif) return
  const isLittleEndian = exif.getUint16(0) === 0x4949
  const short = (at: number) => exif.getUint16(at, isLittleEndian)
  const long = (at: number) => exif.getUint32(at, isLittleEndian)
  const entriesOf = (list: number) => Array.from({ length: short(list) }, (_, index) => list + 2 + 12 * index)
  const clear = (at: number, length: number) => {
    for (let next = at; next < at + length; next++) exif.setUint8(next, 0)
  }

  const gps = entriesOf(long(4)).find((entry) => short(entry) === gpsTag)
  for (const entry of gps ? entriesOf(long(gps + 8)) : []) {
    const size = long(entry + 4) * (sizes[short(entry + 2)] ?? 0)
    // An entry contains values of up to 4 bytes. For a longer value, it contains the position.
    if (size > 4) clear(long(entry + 8), size)
    clear(entry, 12)
  }
}

/**
 * Returns the EXIF data of a JPEG. A JPEG begins with segments, which consist of a marker, a length and the content. The segment with the EXIF
 * data has the marker 0xffe1, and its content begins with "Exif".
 */
function findExif(jpeg: DataView): DataView | undefined {
  for (let at = 2; jpeg.getUint16(at) >= 0xffe0; at += 2 + jpeg.getUint16(at + 2)) {
    if (jpeg.getUint16(at) === 0xffe1 && jpeg.getUint32(at + 4) === 0x45786966) return new DataView(jpeg.buffer, at + 10, jpeg.getUint16(at + 2) - 8)
  }
}

/** A place in a video, for example "+31.2375+121.4750+004.000/". */
const videoPlace = /[+-]\d+\.\d+[+-]\d+\.\d+([+-]\d+(\.\d+)?)?\//g

function clearMoov(moov: ArrayBuffer): void {
  for (const { 0: place, index } of new TextDecoder('latin1').decode(moov).matchAll(videoPlace)) new Uint8Array(moov, index, place.length).fill(0)
}

/** Returns the start and the end of a video's part `moov`, which describes the tracks and contains the place. */
async function findMoov(video: Blob): Promise<[start: number, end: number]> {
  for (let at = 0, size = 0; at < video.size; at += size) {
    const head = new DataView(await video.slice(at, at + 16).arrayBuffer())
    // A size of 1 means that the size follows as a 64-bit number. A size of 0 means that the part ends with the file.
    size = (head.getUint32(0) === 1 ? Number(head.getBigUint64(8)) : head.getUint32(0)) || video.size
    if (nameOf(head) === 'moov') return [at, at + size]
  }
  return [0, 0]
}

function nameOf(part: DataView): string {
  return String.fromCharCode(...new Uint8Array(part.buffer, 4, 4))
}
