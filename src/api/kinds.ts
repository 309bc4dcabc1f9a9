/**
 * What a call is about: the first word of its path, or the first two where that is "user". "/circleAdmin/update" changes what
 * "/circleInfo/detail" tells.
 */
export function kindOf(path: string): string {
  return /^\/((?:user)?[A-Z]?[a-z]+)/.exec(path)?.[1] ?? ''
}

/** By the kind of a thing, the others that show it or count it. */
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

/** Whether a change concerns somebody who has asked about these kinds. One of the user always does: their name and picture stand everywhere. */
export function concerns(changed: string, asked: ReadonlySet<string>): boolean {
  return changed === 'user' || [changed, ...(alsoIn[changed] ?? [])].some((kind) => asked.has(kind))
}

let reading: { kinds: Set<string>; isAgain: boolean } | undefined

/** Runs a loader and notes the kinds that it asks about, up to its first `await`. `isAgain`: what it loads is on the page already. */
export function notingKinds<Result>(kinds: Set<string>, isAgain: boolean, load: () => Result): Result {
  reading = { kinds, isAgain }
  try {
    return load()
  } finally {
    reading = undefined
  }
}

/** Notes a call for the loader that runs, and gives whether what it loads is on the page already. */
export function noteCall(path: string): boolean {
  reading?.kinds.add(kindOf(path))
  return reading?.isAgain ?? false
}
