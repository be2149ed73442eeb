import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { isFilePath } from '@/platform/files'
import { readPicture } from './readPicture'
import { processPicture } from './workerPool'

/**
 * An object URL of a thumbnail whose shorter side is `size` pixels, revoked when the component
 * unmounts. Thirty full-size photos would exhaust a phone's memory.
 */
export function useThumbnail(path: () => string | undefined, size = 200): Ref<string | undefined> {
  const url = ref<string>()
  function show(next?: string) {
    free(url.value)
    url.value = next
  }
  watch(
    path,
    async (wanted, _, onCleanup) => {
      let isStale = false
      onCleanup(() => (isStale = true))
      // The old thumbnail stays until the new one is ready, so that it does not flicker when the
      // path changes after compression.
      const next = wanted && (await createThumbnail(wanted, size, () => isStale))
      if (isStale) free(next)
      else show(next)
    },
    { immediate: true },
  )
  onScopeDispose(() => show())
  return url
}

function free(url?: string) {
  if (url?.startsWith('blob:')) URL.revokeObjectURL(url)
}

async function createThumbnail(address: string, size: number, isStale: () => boolean) {
  const isFile = isFilePath(address)
  try {
    // Downloaded outside the worker queue, so that a slow network does not block other pictures. A
    // temporary file is opened now, because it may be uploaded and removed before its turn.
    const isOnDisk = isFile && !address.startsWith('tmp/')
    const opened = isOnDisk ? undefined : await readPicture(address)
    const read = async () => {
      if (isStale()) throw new Error('no longer wanted')
      return opened ?? readPicture(address)
    }
    return URL.createObjectURL(await processPicture(read, { shortSide: size }))
  } catch {
    // A host without CORS lets its pictures be shown, but not read.
    return isFile ? undefined : address
  }
}
