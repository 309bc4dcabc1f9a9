import type { StartImage } from '../../../src/api/system.ts'
import type { Family } from '../../family.ts'
import { startPicture } from '../../seed/pictures.ts'

const startImage: StartImage = { id: '1', type: 1, fileUrl: startPicture, href: '', hrefType: 0 }

export default {
  /** The app expects this record as JSON text. */
  getStartImg: (): string => JSON.stringify(startImage),
} satisfies Family
