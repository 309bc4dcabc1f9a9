import { locked } from '@/utils/locked'
import type { CircleInfo, CircleModule } from './circle'
import { change, rows } from './mainAjax'
import type { Paging } from './records'

export { getCategory } from './topic'

/** Creates a circle and returns its id. The error code "300001" means that another circle has this name. */
export const createCircle = locked(({ name, coverImage, brief, groupId }: { name: string; coverImage: string; brief?: string; groupId: string }) =>
  change<string>('/circleAdmin/add', { name, coverImage, brief, groupId }, String),
)
/** Changes the profile of a circle. Fields that are left out stay unchanged. */
export const modifyCircle = locked(({ id, coverImage, bgImage, brief, nickName }: Pick<CircleInfo, 'id'> & Partial<Pick<CircleInfo, 'coverImage' | 'bgImage' | 'brief' | 'nickName'>>) =>
  change('/circleAdmin/update', { id, coverImage, bgImage, brief, nickName }),
)

export const getModuleList = ({ id, pageSize = 999, pageNo = 1 }: Paging & { id: string }) =>
  rows<CircleModule>('/circleModule/list', { id, pageSize, pageNo })
export const addModule = locked(({ id, name, sortNo }: { id: string; name: string; sortNo: number }) =>
  change<CircleModule>('/circleModule/add', { id, name, sortNo }),
)
export const removeModule = locked(({ circleId, moduleId }: { circleId: string; moduleId: string }) =>
  change('/circleModule/delete', { circleId, moduleId }),
)
/** Changes the order of a circle's sections. `moduleList` contains the ids of all sections in their new order. */
export const sortModule = locked(({ circleId, moduleList }: { circleId: string; moduleList: string[] }) =>
  change('/circleModule/upSort', { circleId, moduleList }),
)
