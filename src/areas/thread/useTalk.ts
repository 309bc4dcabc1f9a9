import { computed, reactive, shallowReactive, shallowRef } from 'vue'
import { remove, type CommentRow } from '@/api/comment'
import { genres, praise } from '@/api/praise'
import { pick, type MediaItem, type Mention } from '@/api/records'
import type { CommentDraft, SentComment } from '@/components/CommentForm.vue'
import { delta2param, mostMentions } from '@/components/richInput/contents'
import { canReport, report } from '@/composables/itemActions'
import { showActionSheet } from '@/platform/dialogs'
import { hideLoading, showLoading, showToast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { isRefusal } from '@/utils/ajax'
import { Format, toast, vibrateShort } from '@/utils/common'
import { TYPES } from '@/utils/complain'
import { openLogin } from '@/utils/openLogin'

/** A comment or reply on screen. Whether the viewer likes it is known for this visit alone. */
export type OnScreen<Row extends CommentRow> = Row & { like: boolean }

export interface Said {
  content: string
  mention: Mention[]
  media: MediaItem[]
}

export interface Form {
  readonly show: boolean
  open: (draft?: CommentDraft) => unknown
  close: () => void
  clearInput: () => void
}

interface Place<Row extends OnScreen<CommentRow>> {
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
}

/**
 * Talking, wherever comments are shown: write, answer, like, report, delete. There is one form and a draft for each
 * comment that somebody began to answer. Results go to the row that was tapped, whatever the form shows by then.
 */
export function useTalk<Row extends OnScreen<CommentRow>>({ id, placeholder, form, say, drop, likedText }: Place<Row>) {
  const user = useUserStore()
  const at = shallowRef<Row>()
  const drafts = shallowReactive(new Map<string, CommentDraft>())
  const keyOf = (row?: Row) => row?.commentId ?? id
  let isSending = false

  async function write(answered?: Row) {
    if (!user.isLogin) return openLogin()
    at.value = answered
    await form()?.open(drafts.get(keyOf(answered)))
  }

  function keep(draft: CommentDraft) {
    drafts.set(keyOf(at.value), draft)
  }

  async function send({ media, value, mention }: SentComment) {
    const answered = at.value
    const content = value.trim()
    const objection = objectionTo({ media, content, mention })
    if (isSending) return
    if (objection) return toast(objection)

    isSending = true
    showLoading('内容审核中...')
    try {
      await say({ content, mention, media: media.map((item) => pick(item, 'mediaUrl', 'smallUrl', 'width', 'height')) }, answered)
      vibrateShort()
      const shown = form()
      if (shown?.show && at.value === answered) {
        shown.clearInput()
        shown.close()
      }
      drafts.delete(keyOf(answered))
    } catch (error) {
      if (!isRefusal(error)) toast('发送失败')
    } finally {
      hideLoading()
      isSending = false
    }
  }

  /** What waits to be said about the item itself; it can be sent without the form. */
  const draft = computed(() => {
    const { contents = [], media = [] } = drafts.get(id) ?? {}
    const { content: value, mention } = delta2param(contents)
    return { value, mention, media }
  })

  async function sendDraft() {
    at.value = undefined
    await send(draft.value)
  }

  async function like(row: Row) {
    if (!user.isLogin) return openLogin()
    await toggleLike(row)
    if (!row.like) return
    vibrateShort()
    if (likedText) showToast(likedText, { icon: 'success', duration: 2000 })
  }

  async function showMenu(row: Row) {
    if (!user.isLogin) return openLogin()
    const actions: [title: string, run: () => unknown][] = [['回复', () => write(row)]]
    if (canReport()) actions.push(['举报', () => report(TYPES.comment, row.commentId)])
    if (row.userId === user.userId) actions.push(['删除', () => erase(row)])
    const chosen = await showActionSheet(actions.map(([title]) => title))
    if (chosen !== undefined) await actions[chosen]?.[1]()
  }

  async function erase(row: Row) {
    try {
      await remove(row.commentId)
    } catch (error) {
      if (!isRefusal(error)) toast('删除失败')
      return
    }
    showToast('删除成功', { icon: 'success' })
    drop(row)
  }

  return reactive({ prompt: computed(() => (at.value ? `评论@${at.value.userName}` : placeholder())), draft, write, keep, send, sendDraft, like, showMenu })
}

/** Likes a comment or takes the like back. */
export async function toggleLike(row: OnScreen<CommentRow>): Promise<void> {
  await praise({ id: row.commentId, genre: genres.comment, type: row.like ? 2 : 1 })
  row.like = !row.like
  row.praiseCount += row.like ? 1 : -1
}

/** Why a comment can't be sent yet, in the order in which people are told. */
export function objectionTo({ media, content, mention }: { media: { finished: boolean }[]; content: string; mention: Mention[] }): string | undefined {
  if (media.some(({ finished }) => !finished)) return '图片上传中请稍后'
  if (!content) return '请输入评论内容'
  if (mention.length > mostMentions) return `最多只能@${mostMentions}个用户`
}

/** What the viewer has just said, as everybody will see it. */
export function ownRow(sent: Partial<CommentRow>, said: Said): OnScreen<CommentRow> {
  const { userId = '', userName = '', avatarUrl = '', pendent, approve } = useUserStore().userInfo
  const { commentId = '', businessId = '', businessType = '', parentId = '', content = said.content, createRegion, isCheck = '' } = sent
  return {
    ...{ commentId, businessId, businessType, parentId, content, createRegion, isCheck },
    ...{ userId, userName, avatarUrl, pendent, approve },
    ...{ mention: said.mention, media: said.media },
    createDate: Format(new Date(), 'yyyy-MM-dd HH:mm:ss'),
    praiseCount: 0,
    like: false,
  }
}
