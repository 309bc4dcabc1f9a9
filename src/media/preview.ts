import { previewPictures } from '@/platform/preview'

/** `current` is the place of the picture that shows first. */
export function previewImage({ urls, current = 0 }: { urls: string[]; current?: number }): void {
  void previewPictures(urls, current)
}
