import type { CircleName } from '@/api/circle'
import type { MediaItem, Mention } from '@/api/records'
import type { TopicInfo } from '@/api/topic'
import { delta2param, param2delta, type Contents } from '@/components/richInput/contents'
import { leavePage } from '@/composables/leavePage'
import { storageKey } from '@/config'
import { askModal } from '@/platform/dialogs'
import { onBackPress, onUnload, usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'
import { toast } from '@/utils/common'
import { get, remove, set } from '@/utils/storage'
import { state, type LinkedGroup } from './state'
import type { PostForm, PostPlace } from './usePostForm'
import type { useTarget } from './useTarget'

/** What a new post is tagged with; its themes are circles. */
export interface PostTags {
  topics: TopicInfo[]
  themes: Pick<CircleName, 'id' | 'circleName'>[]
}

/** The one unfinished post that the phone keeps for each user. */
interface TrendDraft extends PostPlace {
  circle: { id: string; circleName: string } | null
  moduleId: string
  group: LinkedGroup | null
  images: MediaItem[]
  video: MediaItem | null
  topic: TopicInfo[]
  /** Names and ids of the themes. */
  title: string[]
  circles: string[]
  content: string
  mention: Mention[]
}

interface DraftedPost {
  form: PostForm
  target: ReturnType<typeof useTarget>
  tags: PostTags
  setText: (contents: Contents) => void
}

/** Keeps what isn't published yet when the writer wishes, and offers it when they come back. */
export function useDraft({ form, target, tags, setText }: DraftedPost) {
  const page = usePage()
  // The session may end while the user writes.
  const key = storageKey.postDraft + useUserStore().userId
  /** All of the stored draft is in this form. It stays stored until the form is left, in case the app is killed. */
  let isTakenOver = false

  /** Whether the writer goes on with a draft. */
  async function offer(): Promise<boolean> {
    const draft = await get<TrendDraft>(key)
    if (!draft || !(await askModal({ title: '提示', content: '检测到一份草稿，是否继续编辑?' }))) return false
    restore(draft)
    return true
  }

  /** The circle, the topics and the pictures that the form has already stay. */
  function restore({ addr, longitude, latitude, ...draft }: TrendDraft) {
    form.place = { addr, longitude, latitude }
    state.group = draft.group
    tags.themes = draft.circles.map((id, place) => ({ id, circleName: draft.title[place] ?? '' }))
    if (!tags.topics.length) tags.topics = draft.topic
    if (!target.circle && draft.circle) Object.assign(target, { circle: draft.circle, moduleId: draft.moduleId })
    setText(param2delta(draft))

    const { media } = form
    const videos = draft.video ? [draft.video] : []
    const areAlike = !media.hasVideo && !videos.length && draft.images.length <= media.freePlaces
    isTakenOver = !media.entries.length || areAlike || !(draft.images.length + videos.length)
    if (!isTakenOver) return
    media.restore('picture', draft.images)
    media.restore('video', videos)
  }

  /** What still uploads has no address yet and is left out. */
  function reduceDraft(): TrendDraft {
    const isStored = ({ mediaUrl, smallUrl }: MediaItem) => Boolean(mediaUrl && smallUrl)
    return {
      ...delta2param(form.contents),
      ...form.place,
      circle: target.circle ?? null,
      moduleId: target.moduleId,
      group: state.group,
      images: form.media.stored('picture').filter(isStored),
      video: form.media.stored('video').find(isStored) ?? null,
      topic: tags.topics,
      title: tags.themes.map(({ circleName }) => circleName),
      circles: tags.themes.map(({ id }) => id),
    }
  }

  async function save() {
    const message = form.media.isUploading ? '还没传完的图片或视频未存入草稿' : undefined
    try {
      await set(key, reduceDraft())
    } catch {
      return toast('草稿保存失败,请稍后尝试')
    }
    isTakenOver = false
    await leavePage(page, { message })
  }

  const isWorthKeeping = () => Boolean(delta2param(form.contents).content || form.place.addr || form.media.entries.length || tags.topics.length)

  onBackPress(() => {
    if (page.isLeaving || form.isSending || !isWorthKeeping()) return false
    void askToKeep()
    return true
  })

  async function askToKeep() {
    const isKept = await askModal({ title: '提示', content: '没发完就走了，要不要存个草稿?', confirmText: '存草稿', cancelText: '不用了' })
    if (isKept) await save()
    else if (isKept === false) await leavePage(page)
  }

  onUnload(() => {
    if (isTakenOver) void remove(key)
  })

  return { offer, save }
}
