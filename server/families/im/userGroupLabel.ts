import type { UserGroupLabel } from '../../../src/api/group.ts'
import type { Family } from '../../family.ts'
import { tally } from '../../gathered.ts'
import { publicGroups } from '../../records/groups.ts'
import { groupLabels } from '../../seed/groupLabels.ts'

export default {
  /** Returns the categories of groups. The number of public groups in a category includes those in its subcategories. */
  treeLabel(): UserGroupLabel[] {
    const counts = tally(publicGroups().map(({ labelId = '' }) => labelId))
    return groupLabels.map(({ below, ...label }) => {
      const labelList = below.map((each) => ({ ...each, groupCount: counts.get(each.id) ?? 0, labelList: [] }))
      return { ...label, labelList, groupCount: labelList.reduce((sum, { groupCount }) => sum + groupCount, counts.get(label.id) ?? 0) }
    })
  },
} satisfies Family
