import type { MediaItem } from '@/api/records'
import { previewPictures } from '@/platform/preview'

/** Shows pictures in full screen. `current` is the index of the picture that is shown first. */
export function previewImage({ urls, current = 0 }: { urls: string[]; current?: number }): void {
  void previewPictures(urls, current)
}

/**
 * Like `previewImage`, for pictures whose small copies the page already shows. The viewer shows these copies until the large pictures are
 * loaded.
 */
export function previewMedia(media: Pick<MediaItem, 'mediaUrl' | 'smallUrl'>[], current: number): void {
  void previewPictures(media.map(({ mediaUrl }) => mediaUrl), current, media.map(({ smallUrl }) => smallUrl))
}
