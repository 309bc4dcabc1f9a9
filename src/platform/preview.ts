import { openLayer } from './layers'

/** Shows pictures on the whole screen, beginning with one of them, until the user closes them. */
export async function previewPictures(pictures: string[], start: number): Promise<void> {
  const { default: PicturePreview } = await import('./PicturePreview.vue')
  await openLayer(PicturePreview, { pictures, start })
}
