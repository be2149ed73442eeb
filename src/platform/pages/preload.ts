import { toValue, watchPostEffect, type MaybeRefOrGetter } from 'vue'
import { framePainted } from '@/platform/framePainted'
import { parseAddress } from './address'
import { loadedViews, loadView } from './views'

type Address = string | undefined

const queued = new Set<string>()
let queue: Promise<unknown> = Promise.resolve()

/**
 * Names the pages that a tap in this component opens. Their code is loaded once the component
 * is on the screen, so that the first tap is nearly as quick as a later one. Empty addresses are skipped.
 */
export function usePagePreload(addresses: MaybeRefOrGetter<Address | Address[]>) {
  watchPostEffect(() => {
    for (const address of [toValue(addresses)].flat()) {
      if (address) preload(parseAddress(address).path)
    }
  })
}

/** One page at a time: side by side, each would be ready only when all are. */
function preload(path: string) {
  if (loadedViews.has(path) || queued.has(path)) return
  queued.add(path)
  queue = Promise.all([queue, framePainted()])
    .then(() => loadView(path, true))
    // Opening the page tries again, and reports the failure.
    .catch(() => {})
    .finally(() => queued.delete(path))
}

/** Resolves when no page is being preloaded any more, or after `longestWait` milliseconds. */
export async function preloadsSettled(longestWait: number) {
  if (!queued.size) return
  const drain = async () => {
    while (queued.size) await queue
  }
  await Promise.race([drain(), new Promise((resolve) => setTimeout(resolve, longestWait))])
}
