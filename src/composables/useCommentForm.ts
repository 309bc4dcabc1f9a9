import { computed, reactive, shallowReactive, shallowRef } from 'vue'
import { pick, type MediaItem, type Mention } from '@/api/records'
import type { CommentDraft, SentComment } from '@/components/CommentForm.vue'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { mostMentions } from '@/utils/contents'
import { vibrateShort } from '@/utils/device'
import { openLogin } from '@/utils/openLogin'
import { onNextPerson } from './onNextPerson'
import { useAction } from './useAction'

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

interface Wishes<Row> {
  form: () => Form | null
  /** Returns the key for the draft of a reply to `answered`. Without `answered`, returns the key for the draft of a new comment. */
  keyOf: (answered?: Row) => string
  say: (said: Said, answered?: Row) => Promise<unknown>
}

/** The comment form of a page. It keeps a separate draft for each key that `keyOf` returns. */
export function useCommentForm<Row extends object>({ form, keyOf, say }: Wishes<Row>) {
  const user = useUserStore()
  const at = shallowRef<Row>()
  const drafts = shallowReactive(new Map<string, CommentDraft>())
  const sending = useAction()
  onNextPerson(() => {
    drafts.clear()
    form()?.clearInput()
  })

  async function write(answered?: Row) {
    if (!user.isLogin) return openLogin()
    at.value = answered
    await form()?.open(drafts.get(keyOf(answered)))
  }

  function keep(draft: CommentDraft) {
    drafts.set(keyOf(at.value), draft)
  }

  /** Returns true if the comment was sent. */
  async function send({ media, value, mention }: SentComment): Promise<boolean> {
    const answered = at.value
    const content = value.trim()
    const objection = objectionTo({ media, content, mention })
    if (sending.isBusy) return false
    if (objection) {
      toast(objection)
      return false
    }
    const work = async () => {
      await say({ content, mention, media: media.map((item) => pick(item, 'mediaUrl', 'smallUrl', 'width', 'height')) }, answered)
      vibrateShort()
      const shown = form()
      if (shown?.show && at.value === answered) {
        shown.clearInput()
        shown.close()
      }
      drafts.delete(keyOf(answered))
    }
    return (await sending.run(work, { loading: '内容审核中...', failure: '发送失败' })) === true
  }

  return reactive({ at, drafts, isSending: computed(() => sending.isBusy), write, keep, send })
}

/** Returns the reason why a comment can't be sent, or undefined if it can. */
export function objectionTo({ media, content, mention }: { media: { finished: boolean }[]; content: string; mention: Mention[] }): string | undefined {
  if (media.some(({ finished }) => !finished)) return '图片上传中请稍后'
  if (!content) return '请输入评论内容'
  if (mention.length > mostMentions) return `最多只能@${mostMentions}个用户`
}
