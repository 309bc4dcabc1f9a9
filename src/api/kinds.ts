/**
 * Returns the kind of records that a call is about: the first word of its path, or the first two if it begins with "user".
 * "/circleAdmin/update" and "/circleInfo/detail" are both about "circle".
 */
export function kindOf(path: string): string {
  return /^\/((?:user)?[A-Z]?[a-z]+)/.exec(path)?.[1] ?? ''
}

/** For each kind, the other kinds whose records show or count it. */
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

/** Returns whether a change affects data of the `asked` kinds. A changed user always does, since names and avatars are shown everywhere. */
export function concerns(changed: string, asked: ReadonlySet<string>): boolean {
  return changed === 'user' || [changed, ...(alsoIn[changed] ?? [])].some((kind) => asked.has(kind))
}

let reading: { kinds: Set<string>; isAgain: boolean } | undefined

/** Runs a loader and adds the kinds that it requests before its first `await`. `isAgain` means that the page already shows the data. */
export function notingKinds<Result>(kinds: Set<string>, isAgain: boolean, load: () => Result): Result {
  reading = { kinds, isAgain }
  try {
    return load()
  } finally {
    reading = undefined
  }
}

/** Adds a call to the kinds of the running loader. Returns whether the page already shows the data that is being loaded. */
export function noteCall(path: string): boolean {
  reading?.kinds.add(kindOf(path))
  return reading?.isAgain ?? false
}
