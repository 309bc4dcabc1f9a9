import { shallowReactive } from 'vue'
import type { CommentRow } from '@/api/comment'
import { genres, praise } from '@/api/praise'
import { isSet } from '@/api/records'
import { onNextPerson } from '@/composables/onNextPerson'
import { useSwitch, type Switch } from '@/composables/useSwitch'
import { toast } from '@/platform/notices'
import { vibrateShort } from '@/utils/device'

export interface CommentLikes<Row> extends Switch<Row> {
  isLiked: (row: Row) => boolean
}

/** The like buttons of comments. They remember the user's taps, because some servers don't report which comments the user likes. */
export function useCommentLikes<Row extends CommentRow>(likedText = ''): CommentLikes<Row> {
  const liked = shallowReactive(new Map<string, boolean>())
  onNextPerson(() => liked.clear())
  const isLiked = ({ commentId, like }: Row) => liked.get(commentId) ?? isSet(like)

  const hearts = useSwitch<Row>(async (row) => {
    const isOn = !isLiked(row)
    await praise({ id: row.commentId, genre: genres.comment, type: isOn ? 1 : 2 })
    liked.set(row.commentId, isOn)
    row.praiseCount += isOn ? 1 : -1
    if (!isOn) return
    vibrateShort()
    if (likedText) toast(likedText, { icon: 'success', duration: 2000 })
  })
  return { ...hearts, isLiked }
}
