/** Jobs begin in the order in which they came, `atOnce` at a time. One that fails stops nothing. */
export function createQueue(atOnce = 1) {
  let running = 0
  const waiting: Array<() => void> = []

  return async <T>(job: () => Promise<T>): Promise<T> => {
    if (running >= atOnce) await new Promise<void>((start) => waiting.push(start))
    else running += 1
    try {
      return await job()
    } finally {
      // The place goes straight to the next one, or is free.
      const next = waiting.shift()
      if (next) next()
      else running -= 1
    }
  }
}
