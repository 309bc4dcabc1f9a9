import { openFetched } from './layers'

/** Shows pictures in full screen, beginning with the one at index `start`, until the user closes them. */
export async function previewPictures(pictures: string[], start: number, smallCopies?: string[]): Promise<void> {
  await openFetched(import('./PicturePreview.vue'), { pictures, start, smallCopies })
}
