import { ref, watchEffect, type Ref } from 'vue'
import { useThumbnail } from '@/platform/pictures'
import type { Picture } from './pictureList'

/** What a tile shows. It stays when the local file goes: a photo just sent is not loaded again. */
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
