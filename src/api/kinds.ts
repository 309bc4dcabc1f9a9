/**
 * What a call is about: the first word of its path, or the first two where that is "user". "/circleAdmin/update" changes what
 * "/circleInfo/detail" tells.
 */
export function kindOf(path: string): string {
  return /^\/((?:user)?[A-Z]?[a-z]+)/.exec(path)?.[1] ?? ''
}

/** Where else a thing stands, or is counted. */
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

/** Whether those who have asked about some kinds of things want to know that one was changed. What the user is called and looks like stands everywhere. */
export function concerns(changed: string, asked: ReadonlySet<string>): boolean {
  return changed === 'user' || [changed, ...(alsoIn[changed] ?? [])].some((kind) => asked.has(kind))
}

let reading: { kinds: Set<string>; isAgain: boolean } | undefined

/** Runs a loader and notes what it asks about before it first waits for an answer; `isAgain` where that is on the page already. */
export function notingKinds<Result>(kinds: Set<string>, isAgain: boolean, load: () => Result): Result {
  reading = { kinds, isAgain }
  try {
    return load()
  } finally {
    reading = undefined
  }
}

/** Gives whether what is asked for is on the page already. */
export function noteCall(path: string): boolean {
  reading?.kinds.add(kindOf(path))
  return reading?.isAgain ?? false
}
