import type { UserFace } from '../../../src/api/face.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { faces, facesOf } from '../../records/faces.ts'
import { newId } from '../../tables.ts'

const most = 300

export default {
  myList({ input, userId }): UserFace[] {
    const own = [...facesOf(userId)].sort((one, other) => other.sortNo - one.sortNo)
    return page(own, input).map(({ id, imgUrl, imgWidth, imgHeight }) => ({ id, imgUrl, imgWidth, imgHeight }))
  },

  add({ input, userId }): UserFace {
    const own = facesOf(userId)
    refuseUnless(own.length < most, `最多保存${most}个表情`)
    refuseUnless(input.text('imgUrl'), '请选择图片')
    const face = { id: newId(), imgUrl: input.text('imgUrl'), imgWidth: input.number('imgWidth'), imgHeight: input.number('imgHeight') }
    faces.put({ ...face, userId, sortNo: firstPlace(own) })
    return face
  },

  delete({ input, userId }): void {
    for (const id of input.texts('ids')) if (faces.get(id)?.userId === userId) faces.remove(id)
  },

  /** The named ones come first, in the order of their names. */
  batchUpdateSort({ input, userId }): void {
    for (const id of input.texts('faceIds').reverse()) {
      const face = faces.get(id)
      if (face?.userId === userId) faces.put({ ...face, sortNo: firstPlace(facesOf(userId)) })
    }
  },
} satisfies Family

function firstPlace(own: readonly { sortNo: number }[]): number {
  return Math.max(0, ...own.map(({ sortNo }) => sortNo)) + 1
}
