import { ref } from 'vue'
import type { PostRow } from '@/api/dynamic'
import { addressOf } from '@/platform/pageStack'
import { targets } from '@/utils/complain'
import { postPage } from '@/utils/navigation'
import { plainText } from '@/utils/plainText'
import { noteOf, reporting } from './itemActions'
import { useShare, type Shared } from './useShare'

/** Returns the function that opens the share sheet for a post of a list. */
export function usePostShare() {
  const shared = ref<Shared>({ summary: '', route: '' })
  const share = useShare(shared)

  return (post: PostRow) => {
    const { dynamicId: id, content, coverImage: cover } = post
    const route = `/${addressOf(...postPage(id, post.type === '3'))}`
    shared.value = { summary: plainText(content), route, cover, message: noteOf(post) }
    return share.open(reporting(targets.trend, id))
  }
}
