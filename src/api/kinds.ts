/**
 * What a call is about: the first word of its path, or the first two where that is "user". "/circleAdmin/update" changes what
 * "/circleInfo/detail" tells.
 */
export function kindOf(path: string): string {
  return /^\/((?:user)?[A-Z]?[a-z]+)/.exec(path)?.[1] ?? ''
}

let noted: Set<string> | undefined

/** Runs a loader and notes what it asks about before it first waits for an answer. */
export function notingKinds<Result>(kinds: Set<string>, load: () => Result): Result {
  noted = kinds
  try {
    return load()
  } finally {
    noted = undefined
  }
}

export function noteCall(path: string): void {
  noted?.add(kindOf(path))
}
