let lastTime = 0

/** An id for something that the service has not numbered yet. */
export function generateLocalId(): string {
  // A time of its own for each id: the random part alone repeats too soon.
  lastTime = Math.max(Date.now(), lastTime + 1)
  return `o${lastTime}${Math.floor(Math.random() * 101)}`
}
