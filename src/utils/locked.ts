export interface Lock {
  isHeld: boolean
}

export function createLock(): Lock {
  return { isHeld: false }
}

/** Makes an operation run one call at a time; a second call fails at once. Operations that exclude each other share a lock. */
export function locked<Args extends unknown[], Result>(work: (...args: Args) => Promise<Result>, lock = createLock()): (...args: Args) => Promise<Result> {
  return async (...args) => {
    if (lock.isHeld) throw new Error('正在请求中')
    lock.isHeld = true
    try {
      return await work(...args)
    } finally {
      lock.isHeld = false
    }
  }
}
