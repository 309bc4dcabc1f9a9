export interface Size {
  width: number
  height: number
}

/** What isn't asked for keeps the picture's shape, and without a wish its size. */
export interface SizeWish {
  /** Pixels, or a part of the picture's own as "60%"; "auto" follows the other side. */
  width?: number | string
  height?: number | string
  /** Neither side gets longer than this; a smaller picture stays as it is. */
  longestSide?: number
}

export function wishedSize(own: Size, wish: SizeWish): Size {
  const [width, height] = [pixels(wish.width, own.width), pixels(wish.height, own.height)]
  const limit = Math.min(1, (wish.longestSide ?? Infinity) / Math.max(own.width, own.height))
  const scale = width ? width / own.width : height ? height / own.height : limit
  return { width: whole(width ?? own.width * scale), height: whole(height ?? own.height * scale) }
}

function pixels(length: number | string | undefined, own: number): number | undefined {
  const value = parseFloat(String(length))
  if (!value) return
  return String(length).endsWith('%') ? (own * value) / 100 : value
}

function whole(length: number): number {
  return Math.max(1, Math.round(length))
}
