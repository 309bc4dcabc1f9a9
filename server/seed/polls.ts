/**
 * The polls of some posts: a question and its options. The key consists of the post's author and the name of its picture. Polls with two
 * options are shown as a contest ("PK").
 */
export const polls: Record<string, [title: string, ...options: string[]]> = {
  'tudou still-litter': ['猫砂选哪种？', '豆腐砂', '膨润土', '混合砂', '松木砂'],
  'tudou still-toys': ['玩具买多了吗？', '买多了', '还不够'],
  'linxia buding-sofa-loaf': ['新沙发归谁？', '归猫', '归我'],
  'linxia buding-avatar': ['跳一下算运动吗？', '当然算', '再跳一下'],
  'helper banban_buding-park': ['最想带它去哪儿？', '海边吹风', '草原撒欢', '雪地打滚', '哪儿都行，有它就好'],
}
