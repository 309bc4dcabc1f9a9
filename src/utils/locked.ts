export interface Lock {
  isHeld: boolean
}

export function createLock(): Lock {
  return { isHeld: false }
}

/** Wraps an operation so that only one call runs at a time; a second call rejects at once. Operations that exclude each other share a lock. */
/* @__NO_SIDE_EFFECTS__ */
export function locked<Args extends unknown[], Result>(work: (...args: Args) => Promise<Result>, lock = createLock()) {
  return async (...args: Args): Promise<Result> => {
    if (lock.isHeld) throw new Error('正在请求中')
    lock.isHeld = true
    try {
      return await work(...args)
    } finally {
      lock.isHeld = false
    }
  }
}
