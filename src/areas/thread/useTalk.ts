import { computed, reactive } from 'vue'
import { remove, type CommentRow } from '@/api/comment'
import { report } from '@/composables/itemActions'
import { useAction } from '@/composables/useAction'
import { useCommentForm, type Form, type Said } from '@/composables/useCommentForm'
import { chooseAction, type MenuAction } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { targets } from '@/utils/complain'
import { delta2param } from '@/utils/contents'
import { Format } from '@/utils/dates'
import { openLogin } from '@/utils/openLogin'
import { useCommentLikes } from './useCommentLikes'

interface Place<Row extends CommentRow> {
  /** The id of the item that is commented on, and the key for the draft of a new comment. */
  id: string
  placeholder: () => string
  form: () => Form | null
  /** Sends a comment and adds it to the list. If the comment is a reply, `answered` is the comment to which the user replies. */
  say: (said: Said, answered?: Row) => Promise<void>
  /** Called after a comment was deleted, to remove it from the page. */
  drop: (row: Row) => void
  /** The message after the user has liked a comment. */
  likedText?: string
  /** The item type that the complaint page gets when a user reports a comment. If it is missing, guests can't report comments. */
  complaint?: string
}

/** The actions for comments: write, reply, like, report and delete. */
export function useTalk<Row extends CommentRow>({ id, placeholder, drop, likedText, complaint, ...place }: Place<Row>) {
  const user = useUserStore()
  const form = useCommentForm<Row>({ form: place.form, say: place.say, keyOf: (row) => row?.commentId ?? id })
  const { write, keep, send } = form
  const likes = useCommentLikes<Row>(likedText)

  /** The unsent comment on the item itself. `sendDraft` can send it without opening the form. */
  const draft = computed(() => {
    const { contents = [], media = [] } = form.drafts.get(id) ?? {}
    const { content: value, mention } = delta2param(contents)
    return { value, mention, media }
  })

  async function sendDraft() {
    // If a picture is still being uploaded, the form opens instead, because it shows the progress.
    if (draft.value.media.some(({ finished }) => !finished)) return write()
    form.at = undefined
    await send(draft.value)
  }

  async function showMenu(row: Row) {
    if (!user.isLogin && !complaint) return openLogin()
    const actions: MenuAction[] = user.isLogin ? [{ title: '回复', run: () => write(row) }] : []
    actions.push({ title: '举报', run: () => report(complaint ?? targets.comment, row.commentId) })
    if (row.userId === user.userId) actions.push({ title: '删除', run: () => erase(row) })
    await chooseAction(actions)
  }

  async function erase(row: Row) {
    if (!(await useAction().run(() => remove(row.commentId), { failure: '删除失败' }))) return
    toast('删除成功', { icon: 'success' })
    drop(row)
  }

  const prompt = computed(() => (form.at ? `评论@${form.at.userName}` : placeholder()))
  return reactive({ prompt, isSending: computed(() => form.isSending), draft, write, keep, send, sendDraft, likes, showMenu })
}

/** Returns the record of a comment that the user has just sent. Fields that are missing in the server's response are filled in. */
export function ownRow(sent: Partial<CommentRow>, said: Said): CommentRow {
  const { userId = '', userName = '', avatarUrl = '', pendent, approve } = useUserStore().userInfo
  const { commentId = '', businessId = '', businessType = '', parentId = '', content = said.content, createRegion, isCheck = '' } = sent
  return {
    commentId, businessId, businessType, parentId, content, createRegion, isCheck,
    userId, userName, avatarUrl, pendent, approve,
    mention: said.mention, media: said.media,
    createDate: Format(new Date(), 'yyyy-MM-dd HH:mm:ss'),
    praiseCount: 0,
  }
}
