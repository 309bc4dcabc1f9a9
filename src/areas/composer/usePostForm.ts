import { computed, reactive, shallowRef } from 'vue'
import type { LinkedGroup, PostDraft } from '@/api/dynamic'
import { choosePlace } from '@/composables/choosePlace'
import { leavePage, type Farewell } from '@/composables/leavePage'
import { useAction } from '@/composables/useAction'
import { useMediaEntries } from '@/composables/useMediaEntries'
import { t } from '@/i18n'
import { toast } from '@/platform/notices'
import { onBackPress, usePage } from '@/platform/page'
import { openPage } from '@/platform/pageStack'
import { delta2param, getWordLength, mostMentions, type Contents } from '@/utils/contents'
import type { PreviewDraft } from './preview'

export const maxLetters = 1000

export type PostPlace = Required<Pick<PostDraft, 'addr' | 'longitude' | 'latitude'>>

export type PostForm = ReturnType<typeof usePostForm>

/** The state of the form for a new or an edited post: text, pictures or video, place, and the linked group chat. */
export function usePostForm() {
  const page = usePage()
  const media = useMediaEntries({ pictures: 9, videoSeconds: 40 })
  const contents = shallowRef<Contents>([])
  const place = shallowRef<PostPlace>({ addr: '', longitude: '', latitude: '' })
  const group = shallowRef<LinkedGroup | null>(null)
  const action = useAction()
  onBackPress(() => action.isBusy)

  const wordLength = computed(() => getWordLength(contents.value))
  const canPreview = computed(() => wordLength.value > 0 && media.entries.length > 0 && !media.hasVideo)

  function write(written: Contents) {
    contents.value = written
  }

  async function pickPlace() {
    place.value = (await choosePlace()) ?? place.value
  }

  /** Returns why the post can't be sent yet, or undefined if it can. */
  function problemOf() {
    const { content, mention } = delta2param(contents.value)
    if (!content) return t('release.emptyContent')
    if (media.isUploading) return t('release.uploading')
    if (!media.entries.length) return '请选择图片或者视频'
    // The input doesn't limit the number of mentions in pasted text, so the number is checked here.
    if (mention.length > mostMentions) return `最多只能@${mostMentions}个用户`
  }

  /** Returns the form's contents as the server expects them. */
  const written = () =>
    ({
      ...delta2param(contents.value),
      ...place.value,
      images: media.stored('picture'),
      videos: media.stored('video'),
      groupId: group.value?.id ?? '',
    }) satisfies PostDraft

  /** Sends the post with `request`, then closes the page. `request` returns the options for `leavePage`, such as a message. */
  async function send(request: () => Promise<Farewell>, failure: string) {
    const problem = problemOf()
    if (action.isBusy || page.isLeaving) return
    if (problem) return toast(problem)
    let farewell: Farewell | undefined
    const isSent = await action.run(async () => (farewell = await request()), { loading: t('release.auditing'), failure })
    if (isSent) await leavePage(page, farewell)
  }

  /** Opens a preview of the post. The preview shows new pictures from their local files, because they may still be uploading. */
  function preview(more: Pick<PreviewDraft, 'topics' | 'themes' | 'voteInfo' | 'circle'>) {
    const images = media.entries.map(({ thumb, localUrl, width, height }) => ({ mediaUrl: localUrl, smallUrl: thumb || localUrl, width, height }))
    const draft: PreviewDraft = { ...more, ...delta2param(contents.value), images, addr: place.value.addr, group: group.value }
    openPage('pagesSub/note/preview')?.emit('init', draft)
  }

  return reactive({ media, contents, wordLength, canPreview, place, group, action, write, choosePlace: pickPlace, written, send, preview })
}
