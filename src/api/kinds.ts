/**
 * Returns the kind of records that a call is about: the first word of its path, or the first two if it begins with "user".
 * "/circleAdmin/update" and "/circleInfo/detail" are both about "circle".
 */
export function kindOf(path: string): string {
  return /^\/((?:user)?[A-Z]?[a-z]+)/.exec(path)?.[1] ?? ''
}

/** For each kind, the other kinds whose records change with it. For example, a post (`dynamic`) contains the number of its comments. */
const alsoIn: Record<string, string[]> = {
  comment: ['dynamic', 'article', 'activity', 'question'],
  dynamic: ['circle', 'topic', 'user', 'pet', 'userStar'],
  article: ['circle', 'topic', 'user', 'can'],
  pet: ['dynamic', 'can', 'user'],
  gift: ['can', 'user'],
  question: ['can'],
  exchange: ['can'],
  userSign: ['can'],
  task: ['can'],
  points: ['can', 'userWallet'],
  attention: ['user'],
  praise: ['user'],
  circle: ['user'],
  topic: ['user'],
  order: ['product'],
  shopping: ['order'],
  userGroup: ['im'],
}

/**
 * Returns true if a change of the kind `changed` affects data of the `asked` kinds. A change of a user affects all kinds, because names and
 * avatars are shown everywhere.
 */
export function concerns(changed: string, asked: ReadonlySet<string>): boolean {
  return changed === 'user' || [changed, ...(alsoIn[changed] ?? [])].some((kind) => asked.has(kind))
}

let reading: { kinds: Set<string>; isAgain: boolean } | undefined

/**
 * Runs `load` and adds to `kinds` the kind of each call that `load` makes before its first `await`. `isAgain` is true if the page already
 * shows the data and loads it again.
 */
export function notingKinds<Result>(kinds: Set<string>, isAgain: boolean, load: () => Result): Result {
  reading = { kinds, isAgain }
  try {
    return load()
  } finally {
    reading = undefined
  }
}

/** If `notingKinds` is running, adds the kind of this call to its `kinds` and returns its `isAgain`. Otherwise returns false. */
export function noteCall(path: string): boolean {
  reading?.kinds.add(kindOf(path))
  return reading?.isAgain ?? false
}
