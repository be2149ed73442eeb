/** What a reload would cut off: changes on their way to the service, and files to the disk. */
const unfinished = new Set<Promise<unknown>>()

/** Makes a reload after a new release wait for this. */
export function finishBeforeReload<T>(work: Promise<T>): Promise<T> {
  const forget = () => unfinished.delete(work)
  unfinished.add(work)
  work.then(forget, forget)
  return work
}

/** Resolves when nothing is under way any more, or after `longestWait` milliseconds. */
export async function workFinished(longestWait: number) {
  const drain = async () => {
    while (unfinished.size) {
      await Promise.allSettled(unfinished)
      // Whoever waited for a reply may now save the next thing.
      await new Promise((resolve) => setTimeout(resolve))
    }
  }
  await Promise.race([drain(), new Promise((resolve) => setTimeout(resolve, longestWait))])
}

const unsaved = new Set<() => boolean>()

/** Work on an open page that a reload may lose. Returns how to forget it. */
export function addUnsavedWork(isUnsaved: () => boolean): () => void {
  unsaved.add(isUnsaved)
  return () => unsaved.delete(isUnsaved)
}

export const hasUnsavedWork = () => [...unsaved].some((isUnsaved) => isUnsaved())
