export interface Size {
  width: number
  height: number
}

/** The wanted size of a picture. If only the width or only the height is given, the picture keeps its proportions. */
export interface SizeWish {
  /** A number of pixels, or a percentage of the current size such as "60%". "auto" means the same as no value. */
  width?: number | string
  height?: number | string
  /** The maximum length of the longer side, in pixels. A smaller picture isn't enlarged. Ignored if `width` or `height` is given. */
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
