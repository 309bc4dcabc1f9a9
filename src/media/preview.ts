import type { MediaItem } from '@/api/records'
import { previewPictures } from '@/platform/preview'

/** `current` is the place of the picture that shows first. */
export function previewImage({ urls, current = 0 }: { urls: string[]; current?: number }): void {
  void previewPictures(urls, current)
}

/** For pictures whose small copies are on the page. */
export function previewMedia(media: Pick<MediaItem, 'mediaUrl' | 'smallUrl'>[], current: number): void {
  void previewPictures(media.map(({ mediaUrl }) => mediaUrl), current, media.map(({ smallUrl }) => smallUrl))
}
