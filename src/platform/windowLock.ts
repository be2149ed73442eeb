/** The names that this window has reserved. */
const reserved = new Set<string>()

/**
 * Reserves a name for this window until it closes, even by a crash. Resolves to false when another
 * window has it. Where the browser knows no locks, every window gets every name.
 */
export async function reserveInWindow(name: string): Promise<boolean> {
  if (reserved.has(name)) return true
  if (!(await lock(name))) {
    // This window may just have been reloaded, and its former page still be ending.
    await new Promise((resolve) => setTimeout(resolve, 300))
    if (!(await lock(name))) return false
  }
  reserved.add(name)
  return true
}

function lock(name: string): Promise<boolean> {
  // Missing in old browsers, and on addresses without https.
  const locks = navigator.locks as LockManager | undefined
  if (!locks) return Promise.resolve(true)
  return new Promise((resolve) => {
    const untilClosed = new Promise<void>(() => {})
    locks
      .request(name, { ifAvailable: true }, (free) => {
        resolve(free !== null)
        return free && untilClosed
      })
      .catch(() => resolve(true))
  })
}
