type Release = () => void

/**
 * Reserves a name, so that no other page gets it, in this window or another one. It is free again
 * after the returned `release`, or when the window closes or crashes. Undefined when it is taken.
 */
export async function reserveName(name: string): Promise<Release | undefined> {
  const release = await lock(name)
  if (release) return release
  // The page that had it may be closing just now, as at a reload.
  await new Promise((resolve) => setTimeout(resolve, 300))
  return lock(name)
}

function lock(name: string): Promise<Release | undefined> {
  // Missing in old browsers, and on addresses without https: then every page gets every name.
  const locks = navigator.locks as LockManager | undefined
  if (!locks) return Promise.resolve(() => {})
  return new Promise((resolve) => {
    const hold = () => new Promise<void>((release) => resolve(release))
    locks
      .request(name, { ifAvailable: true }, (free) => (free ? hold() : resolve(undefined)))
      .catch(() => resolve(() => {}))
  })
}
