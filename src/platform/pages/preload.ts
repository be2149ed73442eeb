import { toValue, watchPostEffect, type MaybeRefOrGetter } from 'vue'
import { parseAddress } from './address'
import { loadedViews, loadView } from './views'

type Address = string | undefined

const preloading = new Map<string, Promise<unknown>>()

/**
 * Names the pages that a tap in this component opens. Their code is loaded once the component
 * has rendered, so that the first tap is nearly as quick as a later one. Empty addresses are skipped.
 */
export function usePagePreload(addresses: MaybeRefOrGetter<Address | Address[]>) {
  watchPostEffect(() => {
    for (const address of [toValue(addresses)].flat()) {
      if (address) preload(parseAddress(address).path)
    }
  })
}

function preload(path: string) {
  if (loadedViews.has(path) || preloading.has(path)) return
  const loading = loadView(path)
    // Opening the page tries again, and reports the failure.
    .catch(() => {})
    .finally(() => preloading.delete(path))
  preloading.set(path, loading)
}

/** Resolves when no page is being preloaded any more. */
export async function preloadsSettled() {
  while (preloading.size) await Promise.all(preloading.values())
}
