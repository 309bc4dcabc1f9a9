export interface Lock {
  isHeld: boolean
}

export function createLock(): Lock {
  return { isHeld: false }
}

/** Wraps `work` so that only one call runs at a time. A second call rejects at once. Functions with the same `lock` exclude each other. */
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
