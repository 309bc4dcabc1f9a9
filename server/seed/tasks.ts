/*
 * Defines the daily and other tasks, each pairing what users see with the action that counts and
 * its reward.
 */
import type { TaskInfo } from '../../src/api/task.ts'
import { picture } from './album.ts'
import { idOf } from './ids.ts'

export interface Task {
  /** The fields that are the same for all users. */
  info: Omit<TaskInfo, 'progress' | 'confirm'>
  action: 'like' | 'comment' | 'post' | 'write' | 'feed' | 'answer'
  /** In grams of cans. */
  reward: number
}

/**
 * Must stay above `tasks`, which reads it while the module loads. The function `task` can stand
 * below because function declarations are hoisted.
 */
const community = '/pages/com/com'

export const tasks: Task[] = [
  task('day', 'like', 'task-heart', '点赞动态', '给喜欢的照片一颗心', 5, 20, '/pages/home/index'),
  task('day', 'comment', 'task-bubble', '评论动态', '说说你看见的毛孩子', 3, 30, community),
  task('day', 'post', 'task-camera', '发布动态', '分享主子的精彩世界', 1, 50, '/pagesSub/release/trend/trend'),
  task('tiem', 'write', 'task-calendar', '记录养育', '写写它这几天的日常', 3, 80, '/petSub/my/list'),
  task('tiem', 'feed', 'task-bowl', '投喂宠物', '给别人家的它加个餐', 3, 60, community),
  task('tiem', 'answer', 'task-question', '回答提问', '正好有人在找答案', 1, 100, '/pagesSub/forum/index'),
]

function task(type: TaskInfo['type'], action: Task['action'], icon: string, name: string, words: string, targetNum: number, reward: number, href: string): Task {
  // The reward is also written into the description, so 20 gives "给喜欢的照片一颗心，得20g". The id comes
  // from the name, so renaming a task changes the input of its id.
  return { info: { id: idOf('task', name), type, name, desc: `${words}，得${reward}g`, iconUrl: picture(icon).mediaUrl, targetNum, href }, action, reward }
}
