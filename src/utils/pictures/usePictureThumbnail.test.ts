/*
 * Checks which source a tile keeps once the upload swaps the local path for a URL: an unsplit page
 * stays on its local file, an 'ai' sheet moves to the URL.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref, watch } from 'vue'
import * as pictures from '@/platform/pictures'
import type { Picture } from './pictureList'
import { usePictureThumbnail } from './usePictureThumbnail'

it.each([
  { what: 'a page, without downloading it again', columns: undefined, shown: 'tmp/sheet.jpg' },
  { what: 'the first column of a split sheet', columns: 'ai' as const, shown: 'column1.jpg' },
])('after the upload, shows $what', async ({ columns, shown }) => {
  // The mock gives back the source path itself, so the assertion shows which source was chosen.
  vi.spyOn(pictures, 'useThumbnail').mockImplementation((source) => {
    const thumbnail = ref<string>()
    watch(source, (path) => (thumbnail.value = path), { immediate: true })
    return thumbnail
  })
  const picture: Picture = reactive({
    id: '1',
    status: 'uploading',
    path: 'tmp/sheet.jpg',
    url: '',
    name: '',
    columns,
  })
  const scope = effectScope()
  const thumbnail = scope.run(() => usePictureThumbnail(() => picture))!
  // The mock's watcher runs on this tick, so the thumbnail holds tmp/sheet.jpg before the upload
  // ends.
  await nextTick()
  Object.assign(picture, { status: 'success', path: '', url: 'column1.jpg' })
  await nextTick()
  expect(thumbnail.value).toBe(shown)
  scope.stop()
})
