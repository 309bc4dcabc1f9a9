import { openFetched } from './layers'

/** Shows pictures on the whole screen, beginning with one of them, until the user closes them. */
export async function previewPictures(pictures: string[], start: number, smallCopies?: string[]): Promise<void> {
  await openFetched(import('./PicturePreview.vue'), { pictures, start, smallCopies })
}
