const kinds = {
  image: ['jpg', 'jpeg', 'png', 'gif', 'bmp', 'webp'],
  video: ['mp4', 'mpeg', 'qsv', 'mov', 'avi', '3gp'],
  audio: ['mp3', 'wma', 'wav', 'm4a'],
}

type MediaKind = keyof typeof kinds | 'other'

export function getMediaType(extension: string): MediaKind {
  const name = extension.toLowerCase()
  return (Object.keys(kinds) as (keyof typeof kinds)[]).find((kind) => kinds[kind].includes(name)) ?? 'other'
}
