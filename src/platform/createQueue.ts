/** Runs jobs in order, at most `concurrency` at a time. A failed job does not stop the others. */
export function createQueue(concurrency = 1) {
  let running = 0
  const waiting: Array<() => void> = []

  return async <T>(job: () => Promise<T>): Promise<T> => {
    if (running >= concurrency) await new Promise<void>((start) => waiting.push(start))
    else running += 1
    try {
      return await job()
    } finally {
      // Pass the slot directly to the next job, so that a new one cannot overtake it.
      const next = waiting.shift()
      if (next) next()
      else running -= 1
    }
  }
}
