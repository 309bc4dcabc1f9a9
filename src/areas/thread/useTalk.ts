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
  /** Names the draft of what answers nobody. */
  id: string
  placeholder: () => string
  form: () => Form | null
  /** Sends what was said and puts it where it belongs. */
  say: (said: Said, answered?: Row) => Promise<void>
  /** Takes away what its author has deleted. */
  drop: (row: Row) => void
  /** Said for a new like. */
  likedText?: string
  /** What complaints call these rows, where guests may complain too. */
  complaint?: string
}

/** Talking, wherever comments are shown: write, answer, like, report, delete. */
export function useTalk<Row extends CommentRow>({ id, placeholder, drop, likedText, complaint, ...place }: Place<Row>) {
  const user = useUserStore()
  const form = useCommentForm<Row>({ form: place.form, say: place.say, keyOf: (row) => row?.commentId ?? id })
  const { write, keep, send } = form
  const likes = useCommentLikes<Row>(likedText)

  /** What waits to be said about the item itself; it can be sent without the form. */
  const draft = computed(() => {
    const { contents = [], media = [] } = form.drafts.get(id) ?? {}
    const { content: value, mention } = delta2param(contents)
    return { value, mention, media }
  })

  async function sendDraft() {
    // The form tells what became of its picture.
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

/** What the viewer has just said, as everybody will see it. */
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
