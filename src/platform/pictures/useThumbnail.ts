import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { isFilePath } from '@/platform/files'
import { readPicture } from './readPicture'
import { makePicture } from './workshop'

/**
 * A small picture of a file or of an address, `size` pixels along its shorter side: thirty photos
 * at their full size would fill a phone's memory. It is freed with the component.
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
      let isLate = false
      onCleanup(() => (isLate = true))
      // Until the next one is ready the last one stays: a picture that is only compressed between
      // the two would flicker.
      const next = wanted && (await smallPicture(wanted, size, () => isLate))
      if (isLate) free(next)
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

async function smallPicture(address: string, size: number, isLate: () => boolean) {
  const isFile = isFilePath(address)
  try {
    // Loaded before it is its turn: a slow network must not hold up the other pictures.
    const loaded = isFile ? undefined : await readPicture(address)
    const read = async () => {
      if (isLate()) throw new Error('no longer wanted')
      return loaded ?? readPicture(address)
    }
    return URL.createObjectURL(await makePicture(read, { shortSide: size }))
  } catch {
    // Some hosts only let their pictures be shown, not read.
    return isFile ? undefined : address
  }
}
