import { appEvents } from '@/appEvents'
import { remove as removeArticle, type ArticleInfo } from '@/api/article'
import { rejectDraft, topDraft, type CirclePost } from '@/api/circle'
import { remove as removePost } from '@/api/dynamic'
import { isSet } from '@/api/records'
import { report } from '@/composables/itemActions'
import { useAction } from '@/composables/useAction'
import { showModal, type MenuAction } from '@/platform/dialogs'
import { openLayer } from '@/platform/layers'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { targets } from '@/utils/complain'
import HideReasons from './HideReasons.vue'
import type { Circle } from './useCircle'

const idOf = (item: CirclePost | ArticleInfo) => ('dynamicId' in item ? item.dynamicId : item.articleId)

/** Returns a function that lists the menu entries for a post or an article, which depend on the user's rights and on the author. */
export function useItemMenu(circle: Circle) {
  const user = useUserStore()
  const action = useAction()

  return (item: CirclePost | ArticleInfo): MenuAction[] => {
    const isPost = 'dynamicId' in item
    const id = idOf(item)
    const isMine = item.userId === user.userId
    const isPinned = isSet(item.isTop)

    /** Runs an action, unless another one is still running. Shows the text `done` if the action succeeds. */
    async function run(work: () => Promise<unknown>, done: string) {
      const isDone = await action.run(work)
      if (isDone === undefined) toast('正在请求中...')
      else if (isDone) toast(done)
      return isDone === true
    }

    async function pin() {
      if (!isPinned && !(await showModal({ title: '确定置顶该贴嘛?', content: '置顶后,该帖子将在圈内置顶显示' }))) return
      const isDone = await run(() => topDraft({ bizId: id, circleId: circle.id, status: isPinned ? 0 : 1 }), isPinned ? '取消置顶成功~' : '置顶成功~')
      if (!isDone) return
      // Updates the post or article in each list that contains it.
      for (const each of [...circle.feeds].flatMap(({ list }) => list)) if (idOf(each) === id) each.isTop = isPinned ? 0 : 1
    }

    async function hide() {
      const message = await openLayer<string>(HideReasons)
      if (!message || !(await run(() => rejectDraft({ bizId: id, circleId: circle.id, message }), '该帖子已在圈子内屏蔽'))) return
      circle.forget(id)
      await circle.record.load()
    }

    async function remove() {
      if (!(await showModal({ title: '确认要删除嘛?', isDangerous: true }))) return
      if (!(await run(() => (isPost ? removePost(id) : removeArticle(id)), '删除成功'))) return
      appEvents.emit(isPost ? 'remove_dynamic' : 'remove_article', id)
      await circle.record.load()
    }

    const actions: (MenuAction | false)[] = [
      circle.may('topPost') && { title: isPinned ? '取消置顶该贴' : '圈内置顶该贴', run: pin },
      circle.isRun && { title: '圈内屏蔽该贴', run: hide },
      (isMine || circle.may('delPost')) && { title: '删除', isDangerous: true, run: remove },
      !isMine && { title: '举报', isDangerous: true, run: () => report(isPost ? targets.trend : targets.article, id) },
    ]
    return actions.filter((each) => !!each)
  }
}
