/*
 * Follows one recording through several openings of the same editor, to see that the draft's list
 * and the form's files stay in step. `open` plays the owner, which holds the files and adds or
 * removes them when told to. Unmounting closes the list, and the shared draft id lets the next
 * opening find it again.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent, shallowRef } from 'vue'
import { apiClient } from '@/api/apiClient'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { writeFile } from '@/platform/files'
import { installUploadInterceptor } from '@/platform/http'
import { useMediaUploads } from './useMediaUploads'

beforeEach(() => {
  // Each upload is answered with this same form, so the address of the stored file is known
  // beforehand.
  const form = { uploadUrl: 'https://files.cn', fileUrl: 'https://a.cn/1.mp3', signature: {} }
  vi.spyOn(apiClient, 'post').mockResolvedValue(form as never)
  installUploadInterceptor(() => async () => ({ status: 200, headers: {}, body: '' }))
  onTestFinished(() => installUploadInterceptor((send) => send))
})

/** An editor whose form has these files. */
function open(start: AttachFile[]) {
  const files = shallowRef(start)
  let uploads!: ReturnType<typeof useMediaUploads>
  const view = mount(
    defineComponent(() => {
      uploads = useMediaUploads({
        type: 'AUDIO',
        draftId: 'homework',
        stored: '',
        failed: '',
        files: () => files.value,
        add: (file) => (files.value = [...files.value, file]),
        remove: (url) => (files.value = files.value.filter((file) => file.url !== url)),
      })
      return () => null
    }),
  )
  return { files, uploads, view }
}

it('keeps a recording that was uploaded after its draft was saved, until it is deleted', async () => {
  const first = open([])
  const path = await writeFile('tmp', 'a.mp3', new Blob(['voice']))
  await first.uploads.add({ path, name: '录音1', duration: 3 })
  const stored = { type: 'AUDIO', url: 'https://a.cn/1.mp3', name: '录音1', duration: 3 }
  expect(first.files.value).toEqual([stored])
  // The recording stays in the list after its upload, but must not show as a second row.
  expect(first.uploads.rows.value).toHaveLength(1)
  first.view.unmount()

  // This form was saved before the upload ended, so the file can come back from the list alone.
  const withDraft = open([])
  expect(withDraft.files.value).toEqual([stored])
  withDraft.view.unmount()
  // Here the form has the address already, and it must not be added twice.
  const withLaterDraft = open(withDraft.files.value)
  expect(withLaterDraft.files.value).toEqual([stored])

  // Has to clear both the list and the form: left in the list, the recording would return at the
  // next opening.
  withLaterDraft.uploads.remove(withLaterDraft.uploads.rows.value[0])
  expect(withLaterDraft.uploads.rows.value).toEqual([])
  withLaterDraft.view.unmount()
  expect(open([]).files.value).toEqual([])
})
