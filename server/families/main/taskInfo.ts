import type { TaskInfo } from '../../../src/api/task.ts'
import { refuse, refuseUnless, type Family } from '../../family.ts'
import { moveCans } from '../../records/cans.ts'
import { commentsBy } from '../../records/comments.ts'
import { diaryBy } from '../../records/diary.ts'
import { feedingsBy } from '../../records/feedings.ts'
import { likes } from '../../records/marks.ts'
import { postsOf } from '../../records/posts.ts'
import { answers } from '../../records/questions.ts'
import { tasks, type Task } from '../../seed/tasks.ts'
import { table } from '../../tables.ts'
import { dayStart, timeText, weekday } from '../../times.ts'

/** A completed task whose reward was collected. `since` is the start of the day or week for which the task was done, in seconds. */
interface Done {
  userId: string
  taskId: string
  since: number
}

const done = table<Done>('doneTask', ({ userId, taskId, since }) => `${userId} ${taskId} ${since}`)

/** For each kind of action, a function that returns a user's actions with their times. */
const actionsOf: Record<Task['action'], (userId: string) => readonly { createDate: number | string }[]> = {
  like: likes.ofUser,
  comment: commentsBy,
  post: (userId) => postsOf(userId, userId),
  /** Diary entries with a future date don't count yet. */
  write: (userId) => diaryBy(userId).filter((entry) => entry.recordDate <= timeText()).map(({ recordDate }) => ({ createDate: recordDate })),
  feed: feedingsBy,
  answer: (userId) => answers.all().filter((answer) => answer.userId === userId),
}

export default {
  myTask: ({ userId }): TaskInfo[] => tasks.map((task) => infoOf(task, userId)),

  receive({ input, userId }): number {
    const task = tasks.find(({ info }) => info.id === input.text('id')) ?? refuse('该任务已结束')
    const { id, name, progress, targetNum, confirm } = infoOf(task, userId)
    refuseUnless(!confirm, '奖励已经领取过了')
    refuseUnless(progress >= targetNum, '任务还没有完成')
    done.put({ userId, taskId: id, since: sinceOf(task) })
    moveCans(userId, task.reward, `完成任务：${name}`)
    return task.reward
  },
} satisfies Family

/** Returns the time from which actions count: the start of today for daily tasks, the start of this week for all other tasks. */
function sinceOf({ info }: Task): number {
  return dayStart(info.type === 'day' ? 0 : -weekday())
}

function infoOf(task: Task, userId: string): TaskInfo {
  const since = sinceOf(task)
  const actions = actionsOf[task.action](userId).filter(({ createDate }) => (typeof createDate === 'string' ? createDate >= timeText(since) : createDate >= since))
  const { id, targetNum } = task.info
  return { ...task.info, progress: Math.min(actions.length, targetNum), confirm: !!done.get(`${userId} ${id} ${since}`) }
}
