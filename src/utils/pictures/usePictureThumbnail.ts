import { ref, watchEffect, type Ref } from 'vue'
import { useThumbnail } from '@/platform/pictures'
import type { Picture } from './pictureList'

/**
 * A tile's thumbnail. It survives the local file's removal, so an upload is not downloaded again.
 */
export function usePictureThumbnail(
  picture: () => Picture | undefined,
  size?: number,
): Ref<string | undefined> {
  const source = ref<string>()
  const thumbnail = useThumbnail(() => source.value, size)
  watchEffect(() => {
    const { path, url } = picture() ?? {}
    if (path || !thumbnail.value) source.value = path || url
  })
  return thumbnail
}
