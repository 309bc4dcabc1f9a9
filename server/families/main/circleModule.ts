import type { CircleModule } from '../../../src/api/circle.ts'
import { page, refuse, refuseUnless, type Call, type Family } from '../../family.ts'
import { circleFor } from '../../records/circleRights.ts'
import { circleSections, type CircleSection } from '../../records/circles.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'

const longestName = 5

export default {
  byCircleList: sectionsIn,
  list: sectionsIn,

  add({ input, userId }): CircleModule {
    const { id: circleId } = circleFor('manager', input.text('id'), userId)
    const moduleName = input.text('name').trim()
    refuseUnless(moduleName && [...moduleName].length <= longestName, `版块名称为1到${longestName}个字`)
    const told = { circleId, moduleName }
    return rowOf(madeBefore(circleSections.all(), told) ?? circleSections.put({ ...told, id: newId(), sortNo: input.number('sortNo', 1) }))
  },
  /** Deletes a section. Its posts stay in the circle. */
  delete({ input, userId }): void {
    const { id } = circleFor('manager', input.text('circleId'), userId)
    const section = sectionsOf(id).find((each) => each.id === input.text('moduleId')) ?? refuse('该版块已删除')
    circleSections.remove(section.id)
  },
  upSort({ input, userId }): void {
    const { id } = circleFor('manager', input.text('circleId'), userId)
    const order = input.texts('moduleList')
    for (const section of sectionsOf(id)) {
      const place = order.indexOf(section.id)
      circleSections.put({ ...section, sortNo: place < 0 ? order.length + section.sortNo : place + 1 })
    }
  },
} satisfies Family

function sectionsIn({ input }: Call): CircleModule[] {
  return page(sectionsOf(input.text('id')), input).map(rowOf)
}

/** Returns the sections in the order in which they are shown. */
function sectionsOf(circleId: string): Readonly<CircleSection>[] {
  return circleSections.all().filter((section) => section.circleId === circleId).sort((one, other) => one.sortNo - other.sortNo)
}

function rowOf({ id, moduleName, sortNo }: Readonly<CircleSection>): CircleModule {
  return { id, moduleName, sortNo }
}
