import { reactive, ref, shallowRef } from 'vue'
import type { WrittenArticle } from '@/api/article'
import type { TopicInfo } from '@/api/topic'
import { useAction } from '@/composables/useAction'
import { useMediaEntries } from '@/composables/useMediaEntries'
import { useTopics } from '@/composables/useTopics'
import { t } from '@/i18n'
import { toast } from '@/platform/notices'
import { onBackPress } from '@/platform/page'

/** The contents of the form. They are saved in drafts, and loaded from a draft or a published article. */
export interface ArticleContents extends Pick<WrittenArticle, 'title' | 'content'> {
  coverImage: Partial<WrittenArticle['coverImage']>
  topics: TopicInfo[]
}

/** The editor that contains the article's text. */
interface Body {
  readonly isEmpty: boolean
  /** The number of changes so far. */
  readonly edits: number
  /** True while pictures for the text are being uploaded. */
  readonly isUploading: boolean
  getContent: () => { html: string }
  setContent: (content: { html: string }) => void
}

export type ArticleForm = ReturnType<typeof useArticleForm>

/** The state of the form for a new or an edited article: cover, title, topics and text. */
export function useArticleForm() {
  const title = ref('')
  const topics = useTopics()
  const cover = useMediaEntries({ pictures: 1, hasSmallCopy: false, failureText: t('release.uploadFail') })
  const body = shallowRef<Body>()

  function showCover({ mediaUrl, width = 0, height = 0 }: ArticleContents['coverImage']) {
    cover.clear()
    if (mediaUrl) cover.restore('picture', [{ mediaUrl, smallUrl: '', width, height }])
  }

  function coverImage(): ArticleContents['coverImage'] {
    const [{ mediaUrl = '', width = 0, height = 0 } = {}] = cover.stored('picture')
    return { mediaUrl, ...(width && height ? { width, height } : {}) }
  }

  function load(article: ArticleContents) {
    body.value?.setContent({ html: article.content })
    title.value = article.title
    topics.list = article.topics
    showCover(article.coverImage)
  }

  function read(): ArticleContents {
    return { title: title.value, coverImage: coverImage(), content: body.value?.getContent().html ?? '', topics: topics.list }
  }

  const action = useAction()
  onBackPress(() => action.isBusy)
  /** Sends the article and returns true if the server has accepted it. After a failure the form is unchanged, so the user can try again. */
  async function send(request: (article: WrittenArticle) => Promise<unknown>, loading: string): Promise<boolean> {
    const article = action.isBusy ? undefined : finish()
    return Boolean(article && (await action.run(() => request(article), { loading, failure: '发布失败,请稍后尝试' })))
  }

  /** Returns the article for the server. If it isn't ready yet, shows a message with the reason and returns undefined. */
  function finish(): WrittenArticle | undefined {
    const { mediaUrl } = coverImage()
    if (cover.isUploading) toast('封面上传中请稍等...')
    else if (!mediaUrl) toast('请选择封面')
    else if (!title.value.trim()) toast('请输入标题')
    else if (isUploading()) toast(t('release.uploading'))
    else {
      const { topics: chosen, ...words } = read()
      return { ...words, coverImage: { ...words.coverImage, mediaUrl }, topic: chosen.map(({ topicId }) => topicId) }
    }
  }

  const hasContent = () => Boolean(title.value || cover.hasStored || topics.list.length || !body.value?.isEmpty)
  const changes = () => [title.value, topics.list, cover.entries[0]?.finished, body.value?.edits]
  const isUploading = () => Boolean(body.value?.isUploading)
  const attach = (input: Body) => (body.value = input)
  return reactive({ title, topics, cover, action, attach, hasContent, isUploading, changes, load, read, send })
}
