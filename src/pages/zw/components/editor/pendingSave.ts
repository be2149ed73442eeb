let latest: Promise<unknown> = Promise.resolve()

/** Runs an editor's save, which may outlast its page. */
export function trackSave<T>(save: Promise<T>): Promise<T> {
  latest = save.catch(() => undefined)
  return save
}

/** Resolves once the latest save has ended. */
export const pendingSave = () => latest
