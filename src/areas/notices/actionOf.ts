import { tomEnum, tosEnum, type SysMessage } from '@/api/notice'

/** The texts for notices about comments, answers and mentions. The first entry that fits is used. An entry without a `type` fits every `type`. */
const actions: [businessType: string | number, action: string, type?: string | number][] = [
  [tosEnum.dynamic, '评论了你的动态', tomEnum.comment],
  [tosEnum.dynamic, '在动态中@了你', tomEnum.dynamic],
  [tosEnum.question, '回答了你的提问', tomEnum.answer],
  [tosEnum.comment, '回复了你的评论'],
  [tosEnum.article, '在文章中@了你', tomEnum.dynamic],
  [tosEnum.article, '评论了你的文章'],
  [tosEnum.answer, '在回答中@了你', tomEnum.dynamic],
  [tosEnum.answer, '评论了你的回答'],
  [tosEnum.activity, '在活动中@了你', tomEnum.dynamic],
  [tosEnum.activity, '评论了你的活动'],
]

export function actionOf({ businessType, type }: Pick<SysMessage, 'businessType' | 'type'>): string {
  return actions.find(([concerned, , only]) => concerned === businessType && (only === undefined || only === type))?.[1] ?? ''
}
