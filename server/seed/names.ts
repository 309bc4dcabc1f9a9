/** Short names for the users of the demo data. `userIdOf` returns the user id for a name. */
export const names = [
  'linxia', 'achen', 'xiaoman', 'laozhou', 'suyi', 'doctorxu', 'jiangnan', 'wangyi', 'kiki', 'dalong',
  'moli', 'shiyu', 'haozi', 'chenma', 'nana', 'fangfang', 'qiqi', 'xueqiu', 'changchang', 'niuniu',
  'banban', 'boluo', 'doudou', 'mianhua', 'xuegao', 'kele', 'huihui', 'bobo', 'liulian', 'douya',
  'yangyang', 'manman', 'yugang', 'helper', 'shelter', 'abu', 'ningmeng', 'nanfeng', 'tudou', 'yueliang',
] as const

export type Name = (typeof names)[number]
