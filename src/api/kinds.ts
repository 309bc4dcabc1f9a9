/**
 * Returns the kind of records that an API call loads or changes. It is the first word of the call's path: "/circleAdmin/update" and
 * "/circleInfo/detail" are both about "circle". If a second word follows "user", both are used: "/userGroupRel/member" is about "userGroup".
 */
export function kindOf(path: string): string {
  return /^\/((?:user)?[A-Z]?[a-z]+)/.exec(path)?.[1] ?? ''
}

/**
 * Some changes also affect records of other kinds, which are listed here. For example, a new comment also changes a post (`dynamic`), because
 * posts contain the number of their comments.
 */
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
 * Returns true if a change of records of the kind `changed` can affect records of one of the kinds in `asked`. After a change of a user, this
 * is always true, because many records contain names and avatars.
 */
export function concerns(changed: string, asked: ReadonlySet<string>): boolean {
  return changed === 'user' || [changed, ...(alsoIn[changed] ?? [])].some((kind) => asked.has(kind))
}

let reading: { kinds: Set<string>; isAgain: boolean } | undefined

/**
 * Runs `load` and adds the kinds of records that `load` requests to the set `kinds`. Only API calls before the first `await` are noticed.
 * `isAgain` is true if the page already shows data from an earlier request.
 */
export function notingKinds<Result>(kinds: Set<string>, isAgain: boolean, load: () => Result): Result {
  reading = { kinds, isAgain }
  try {
    return load()
  } finally {
    reading = undefined
  }
}

/**
 * The API functions run this before they send a request. While `notingKinds` is running, it adds the kind of the call to `kinds` and returns
 * `isAgain`. Otherwise it returns false.
 */
export function noteCall(path: string): boolean {
  reading?.kinds.add(kindOf(path))
  return reading?.isAgain ?? false
}
