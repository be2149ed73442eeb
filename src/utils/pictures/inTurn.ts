const atOnce = 3
let running = 0
const waiting: Array<() => void> = []

/** Runs the job when fewer than three others are under way: sixty photos must not share one slow line. */
export async function inTurn<T>(job: () => Promise<T>): Promise<T> {
  if (running >= atOnce) await new Promise<void>((resolve) => waiting.push(resolve))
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
