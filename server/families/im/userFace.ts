import type { UserFace } from '../../../src/api/face.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { faces, facesOf } from '../../records/faces.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'

const most = 300

export default {
  myList({ input, userId }): UserFace[] {
    const own = [...facesOf(userId)].sort((one, other) => other.sortNo - one.sortNo)
    return page(own, input).map(faceInfoOf)
  },

  add({ input, userId }): UserFace {
    const own = facesOf(userId)
    const told = { userId, imgUrl: input.text('imgUrl'), imgWidth: input.number('imgWidth'), imgHeight: input.number('imgHeight') }
    const known = madeBefore(faces.all(), told)
    if (known) return faceInfoOf(known)
    refuseUnless(own.length < most, `最多保存${most}个表情`)
    refuseUnless(told.imgUrl, '请选择图片')
    return faceInfoOf(faces.put({ ...told, id: newId(), sortNo: firstPlace(own) }))
  },

  delete({ input, userId }): void {
    for (const id of input.texts('ids')) if (faces.get(id)?.userId === userId) faces.remove(id)
  },

  /** Moves the given stickers to the front, in the given order. */
  batchUpdateSort({ input, userId }): void {
    for (const id of input.texts('faceIds').reverse()) {
      const face = faces.get(id)
      if (face?.userId === userId) faces.put({ ...face, sortNo: firstPlace(facesOf(userId)) })
    }
  },
} satisfies Family

const faceInfoOf = ({ id, imgUrl, imgWidth, imgHeight }: UserFace): UserFace => ({ id, imgUrl, imgWidth, imgHeight })

function firstPlace(own: readonly { sortNo: number }[]): number {
  return Math.max(0, ...own.map(({ sortNo }) => sortNo)) + 1
}
