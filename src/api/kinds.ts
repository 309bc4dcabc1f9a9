/**
 * Returns the kind of records that an API call loads or changes: "circle" for "/circleAdmin/update", "userGroup" for
 * "/userGroupRel/member".
 */
export function kindOf(path: string): string {
  return /^\/((?:user)?[A-Z]?[a-z]+)/.exec(path)?.[1] ?? ''
}

/** The other kinds of records that a change affects. For example, a new comment changes the comment count of a post (`dynamic`). */
const alsoIn: Record<string, string[]> = {
  comment: ['dynamic', 'article', 'activity', 'question'],
  dynamic: ['circle', 'topic', 'user', 'pet', 'userStar'],
  article: ['circle', 'topic', 'user', 'can', 'userStar'],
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
 * Runs `load` and notes in `kinds` which kinds of records it requests. Only notices the API calls before the first `await` in `load`.
 * Set `isAgain` if the page already shows older data: these API calls then use no cached responses.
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
 * Reports the kind of an API request to `notingKinds`, if that is running. Returns true if the request must not use a cached response,
 * because the page already shows older data.
 */
export function noteCall(path: string): boolean {
  reading?.kinds.add(kindOf(path))
  return reading?.isAgain ?? false
}
