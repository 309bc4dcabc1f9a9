import type { CircleName } from '@/api/circle'
import type { LinkedGroup } from '@/api/dynamic'
import type { MediaItem, Mention } from '@/api/records'
import type { TopicInfo } from '@/api/topic'
import type { PostForm, PostPlace } from '@/areas/composer/usePostForm'
import type { useTarget } from '@/areas/composer/useTarget'
import { useDraft } from '@/composables/useDraft'
import { storageKey } from '@/config'
import { delta2param, param2delta, type Contents } from '@/utils/contents'

/** The tags of a new post. Its themes are circles. */
export interface PostTags {
  topics: TopicInfo[]
  themes: Pick<CircleName, 'id' | 'circleName'>[]
}

interface PostDraft extends PostPlace {
  circle: { id: string; circleName: string } | null
  moduleId: string
  group: LinkedGroup | null
  images: MediaItem[]
  video: MediaItem | null
  topic: TopicInfo[]
  /** The names of the themes. Their ids are in `circles`. */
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

/** Saves the draft of a new post, and offers to restore it when the user writes the next post. */
export function usePostDraft({ form, target, tags, setText }: DraftedPost) {
  function read(): PostDraft {
    return {
      ...delta2param(form.contents),
      ...form.place,
      circle: target.circle ?? null,
      moduleId: target.moduleId,
      group: form.group,
      images: form.media.stored('picture'),
      video: form.media.stored('video')[0] ?? null,
      topic: tags.topics,
      title: tags.themes.map(({ circleName }) => circleName),
      circles: tags.themes.map(({ id }) => id),
    }
  }

  /**
   * Fills the form with a draft, but keeps the circle, topics, group, pictures and video that the form already has. Returns false if the
   * draft's pictures or video can't be added.
   */
  function restore({ addr, longitude, latitude, ...draft }: PostDraft): boolean {
    form.place = { addr, longitude, latitude }
    form.group ??= draft.group
    tags.themes = draft.circles.map((id, place) => ({ id, circleName: draft.title[place] ?? '' }))
    if (!tags.topics.length) tags.topics = draft.topic
    if (!target.circle && draft.circle) Object.assign(target, { circle: draft.circle, moduleId: draft.moduleId })
    setText(param2delta(draft))

    const { media } = form
    const videos = draft.video ? [draft.video] : []
    const areAlike = !media.hasVideo && !videos.length && draft.images.length <= media.freePlaces
    const hasRoom = !media.entries.length || areAlike || !(draft.images.length + videos.length)
    if (hasRoom) {
      media.restore('picture', draft.images)
      media.restore('video', videos)
    }
    return hasRoom
  }

  return useDraft<PostDraft>({
    key: storageKey.postDraft,
    action: form.action,
    isWorthKeeping: () => Boolean(delta2param(form.contents).content || form.place.addr || form.media.hasStored || tags.topics.length),
    read,
    restore,
    changes: read,
    isUploading: () => form.media.isUploading,
  })
}
