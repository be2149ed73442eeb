/*
 * Picks files through the real button and file input, while the upload itself is replaced by an
 * interceptor, and checks which files are reported and what the teacher is told. `pick` returns as
 * soon as the change event is dispatched, so the tests wait for the outcome with `vi.waitFor`.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { apiClient } from '@/api/apiClient'
import { dialogs } from '@/platform/dialogs'
import { installUploadInterceptor, RequestError } from '@/platform/http'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { batchProgress } from './batchProgress'
import UploadFile from './UploadFile.vue'

beforeEach(() => {
  dialogs.toast = undefined
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(apiClient, 'post').mockResolvedValue({ fileUrl: 'stored', signature: {} })
  installUploadInterceptor(() => async ({ file }) => {
    // The content decides the outcome, so a case can mix files that arrive with files that fail.
    if ((await file.text()) === 'lost') throw new RequestError('uploadFile:fail offline')
    return { status: 200, headers: {}, body: '' }
  })
})

const pdf = (name: string, content = 'essay') => new File([content], name)
const [a, b, lost, empty] = [pdf('a.PDF'), pdf('b.pdf'), pdf('c.pdf', 'lost'), pdf('d.pdf', '')]

async function pick(component: VueWrapper, chosen: File[]) {
  await component.get('button').trigger('click')
  dialogs.actions!.answer(0)
  await flushPromises()
  const input = document.querySelector<HTMLInputElement>('input[type=file]')!
  // `files` accepts no plain array, so it is redefined on the element. This can't be done twice
  // with different files, so a second pick needs a new input.
  Object.defineProperty(input, 'files', { value: chosen })
  input.dispatchEvent(new Event('change'))
}

// Files beyond the limit are left out and the others still uploaded, but one wrong extension
// rejects the whole choice. A failed upload costs just that file. Extensions match in either case,
// as `a.PDF` shows.
it.each([
  { chosen: [a], reported: ['a.PDF'], told: undefined },
  { chosen: [a, b, lost], reported: ['a.PDF', 'b.pdf'], told: '最多还能上传2份' },
  { chosen: [a, pdf('b.docx')], reported: undefined, told: '请上传pdf格式' },
  { chosen: [a, lost], reported: ['a.PDF'], told: '1个文件上传失败' },
  { chosen: [lost, empty], reported: undefined, told: '上传失败' },
  { chosen: [], reported: undefined, told: undefined },
])('of $chosen.length files with room for two: $told', async ({ chosen, reported, told }) => {
  const component = mount(UploadFile, { props: { maxCount: 2, ext: ['pdf'] } })
  await pick(component, chosen)

  await vi.waitFor(() => {
    const reports = component.emitted<[Array<{ name: string }>]>('uploadFile')
    const names = reports?.map(([files]) => files.map(({ name }) => name))
    // All names are expected in a single event; where nothing was stored, there must be no event.
    expect([names, dialogs.toast?.text]).toEqual([reported && [reported], told])
  })
})

it('is not left during an upload, and keeps a file that is picked meanwhile', async () => {
  let finishUpload = () => {}
  installUploadInterceptor(() => async () => {
    // Each upload puts its own resolver here, so calling it ends the upload that started last.
    await new Promise<void>((resolve) => (finishUpload = resolve))
    return { status: 200, headers: {}, body: '' }
  })
  const component = mount(UploadFile, { attachTo: document.body })
  const isCovered = () => component.getComponent({ name: 'van-popup' }).props('show')
  await pick(component, [a])
  await vi.waitFor(() => expect(isCovered()).toBe(true))
  closeTopLayer()
  await flushPromises()
  expect(isCovered()).toBe(true)

  await pick(component, [b])
  for (const count of [1, 2]) {
    await vi.waitFor(() => {
      // Called again at every attempt, because the second upload may not have started yet.
      // Resolving a finished one again does nothing.
      finishUpload()
      expect(component.emitted('uploadFile')).toHaveLength(count)
    })
  }
  await vi.waitFor(() => expect(isCovered()).toBe(false))
  expect(hasLayer()).toBe(false)
})

it('opens no picker when the limit is reached', async () => {
  // A negative number, as when more files exist than are allowed, has to count as full too.
  const component = mount(UploadFile, { props: { maxCount: -3 } })
  await component.get('button').trigger('click')
  expect(dialogs.toast?.text).toBe('文件数量已达上限')
  expect(dialogs.actions).toBeUndefined()
})

// The percentage covers the whole batch and is rounded down: half of the second of four files is
// 1.5 / 4, shown as 37. The last file at 100 shows 99, not 100.
it.each([
  [0, 1, 50, 50],
  [1, 4, 50, 37],
  [3, 4, 100, 99],
])('file %i of %i at %i%% shows %i%%', (index, count, percent, shown) => {
  expect(batchProgress(index, count, percent)).toBe(shown)
})
