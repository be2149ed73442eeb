/*
 * Checks that a thumbnail still appears when its temporary file is removed while the job waits.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { removeFile, writeFile } from '@/platform/files'
import { useThumbnail } from './useThumbnail'
import * as workerPool from './workerPool'

it('shows a photo that was uploaded and removed before its turn', async () => {
  const path = await writeFile('tmp', 'a.jpg', new Blob(['photo']))
  const read = vi.fn<(text: string) => void>()
  // The mocked job removes the file before it calls `open`, which must therefore return the blob
  // that was read beforehand.
  vi.spyOn(workerPool, 'processPicture').mockImplementation(async (open) => {
    await removeFile(path)
    const photo = await open()
    read(await photo.text())
    return photo
  })
  const scope = effectScope()
  const thumbnail = scope.run(() => useThumbnail(() => path))!
  await vi.waitFor(() => expect(thumbnail.value).toMatch(/^blob:/))
  expect(read).toHaveBeenCalledWith('photo')
  scope.stop()
})
