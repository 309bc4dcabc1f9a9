import { circleSections } from '../circles.ts'
import { page, type Family } from '../family.ts'

export default {
  byCircleList({ input }) {
    const sections = circleSections.all().filter((section) => section.circleId === input.text('id'))
    return page(sections.toSorted((one, other) => one.sortNo - other.sortNo), input)
  },
} satisfies Family
