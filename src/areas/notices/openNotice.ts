import { tosEnum, type SysMessage } from '@/api/notice'
import { openPage, type PageQuery } from '@/platform/pageStack'
import { postPage, userPage } from '@/utils/navigation'

type Target = [route: string, query: PageQuery]

const toActor = ({ userId: id }: SysMessage): Target => [userPage, { id }]
const targets: Record<string | number, (notice: SysMessage) => Target> = {
  [tosEnum.dynamic]: ({ businessId: id, ext }) => postPage(id, ext.dynInfo?.type === '3'),
  [tosEnum.article]: ({ businessId: id }) => ['pages/home/article/index', { id }],
  [tosEnum.comment]: ({ businessId: id }) => ['pagesSub/comment/detail', { busId: id, commentId: id }],
  [tosEnum.like]: toActor,
  [tosEnum.follow]: toActor,
  [tosEnum.answer]: ({ businessId: id }) => ['pagesSub/forum/solution/detail', { id }],
  [tosEnum.question]: ({ businessId: id }) => ['pagesSub/forum/question/detail', { id }],
  [tosEnum.activity]: ({ businessId: id }) => ['pages/theme/act-detail', { id }],
}

/** Shows the notice as read, and opens what it is about, such as a post or a user's page. Notices about pets open nothing. */
export function openNotice(notice: SysMessage): void {
  notice.isRead = '1'
  const target = targets[notice.businessType]?.(notice)
  if (target) openPage(...target)
}
