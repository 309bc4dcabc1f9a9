import type { Category, CategoryGroup } from '../../../src/api/goods.ts'
import type { Family } from '../../family.ts'
import { categoryGroups, mallTabs } from '../../seed/mall/categories.ts'

export default {
  groupList: (): CategoryGroup[] => categoryGroups,
  listAll: (): Pick<Category, 'id' | 'name'>[] => mallTabs,
} satisfies Family
