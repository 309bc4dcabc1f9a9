import type { CommentRow } from '@/api/comment'
import { genres, praise } from '@/api/praise'
import { useSwitch } from '@/composables/useSwitch'
import { toast } from '@/platform/notices'
import { vibrateShort } from '@/utils/device'
import type { OnScreen } from './useTalk'

/** The hearts of comments. */
export function useCommentLikes<Row extends OnScreen<CommentRow>>(likedText = '') {
  return useSwitch<Row>(async (row) => {
    await praise({ id: row.commentId, genre: genres.comment, type: row.like ? 2 : 1 })
    row.like = !row.like
    row.praiseCount += row.like ? 1 : -1
    if (!row.like) return
    vibrateShort()
    if (likedText) toast(likedText, { icon: 'success', duration: 2000 })
  })
}
