import { markRaw } from 'vue'
import EditIcon from '~icons/ph/pencil-simple-bold'
import DislikeIcon from '~icons/ph/smiley-sad-bold'
import DeleteIcon from '~icons/ph/trash-bold'
import UserIcon from '~icons/ph/user-bold'
import ReportIcon from '~icons/ph/warning-circle-bold'
import { appEvents } from '@/appEvents'
import { remove, type DynamicInfo } from '@/api/dynamic'
import type { Mention } from '@/api/records'
import { showModal, type ModalQuestion } from '@/platform/dialogs'
import { openPage, type OpenPage } from '@/platform/pageStack'
import { openUser } from '@/utils/navigation'
import { leavePage } from './leavePage'
import { useAction } from './useAction'
import type { ChatShare, ShareAbility } from './useShare'

/** Buttons for share sheets, such as report, edit and delete, the actions of these buttons, and the chat message that shares a post. */

/**
 * The buttons "not interested" and "report". For the report, `btype` is the type of the item (one of `targets` in `utils/complain`), and
 * `bid` is its id.
 */
export function readerActions(btype: string, bid: string): ShareAbility[] {
  return [{ icon: markRaw(DislikeIcon), title: '不感兴趣', run: dislike }, ...reporting(btype, bid)]
}

export function reporting(btype: string, bid: string): ShareAbility[] {
  return [{ icon: markRaw(ReportIcon), title: '举报', run: () => report(btype, bid) }]
}

/** The button that opens the author's page. */
export function visit(userId: string): ShareAbility {
  return { icon: markRaw(UserIcon), title: '查看主页', run: () => openUser(userId) }
}

export function deletion(run: () => unknown): ShareAbility {
  return { icon: markRaw(DeleteIcon), title: '删除', run }
}

export function edition(run: () => unknown): ShareAbility {
  return { icon: markRaw(EditIcon), title: '编辑', run }
}

/** The buttons for the author of a post. */
export function authorActions(id: string, remove: () => unknown): ShareAbility[] {
  return [edition(() => openPage('pagesSub/release/edit-trend/edit-trend', { id })), deletion(remove)]
}

function dislike() {
  return showModal({ content: '感谢反馈，我们将持续为您优化推荐内容', hasCancel: false })
}

export function report(btype: string, bid: string): void {
  openPage('pagesSub/complain/index', { btype, bid })
}

/** Deletes an item after its author has confirmed the dialog. Returns true if it was deleted. `what` names the item or defines the whole dialog. */
export async function deleteOwn(what: '动态' | '文章' | ModalQuestion, request: () => Promise<unknown>): Promise<boolean> {
  const question = typeof what === 'object' ? what : { title: '确定删除？', content: `删除后其他人将无法看到你的${what}` }
  if (!(await showModal({ ...question, isDangerous: true }))) return false
  return (await useAction().run(request, { loading: '', failure: '删除失败' })) === true
}

/** Deletes a post after a confirmation, and closes the post's page. */
export async function deletePost(page: OpenPage, id: string, message = '动态已删除'): Promise<void> {
  if (!(await deleteOwn('动态', () => remove(id)))) return
  appEvents.emit('remove_dynamic', id)
  void leavePage(page, { message, icon: 'success' })
}

type SentPost = Pick<DynamicInfo, 'dynamicId' | 'coverImage' | 'content' | 'userId' | 'userName' | 'avatarUrl'> & { mention: Mention[]; type?: string }

/** The chat message that shares a post. */
export function noteOf({ dynamicId: id, type: mediaType = '3', coverImage, content, mention, userId, userName, avatarUrl }: SentPost): ChatShare {
  return { msgType: 14, content: '[动态]', extras: { id, coverImage, content, mention, mediaType, userId, userName, avatarUrl } }
}
