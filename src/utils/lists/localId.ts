let lastTime = 0

/** An id for a record that has none from the service yet. */
export function generateLocalId(): string {
  // A unique timestamp for each id, because the random part alone collides too often.
  lastTime = Math.max(Date.now(), lastTime + 1)
  return `o${lastTime}${Math.floor(Math.random() * 101)}`
}
