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
    const { path, url, columns } = picture() ?? {}
    // What the service has stored of a split sheet is only its first column.
    if (path || !thumbnail.value || columns === 'ai') source.value = path || url
  })
  return thumbnail
}
