/*
 * Mounts the upload field and picks files for it, while a fake XMLHttpRequest and a mocked API
 * client stand for the network. The client hands out an upload address and counts the requests;
 * the fake request then succeeds or fails by its status. The tests read the outcome from the
 * field's model, isComplete() and the toast.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { apiClient } from '@/api/apiClient'
import { dialogs } from '@/platform/dialogs'
import AgentUploadField from './AgentUploadField.vue'
import { shortName } from './documentRules'

const megabytes10 = 10 * 1024 * 1024

/** Takes every file. */
class Storage {
  upload = {}
  status = 200
  response = ''
  onload = () => {}
  open() {}
  setRequestHeader() {}
  getAllResponseHeaders = () => ''
  /**
   * Answers within the call, so the handler must be set before send().
   */
  send() {
    this.onload()
  }
}

let uploads: number
beforeEach(() => {
  // The toast is shared by the tests; one left over would pass for the next test's message.
  dialogs.toast = undefined
  uploads = 0
  vi.stubGlobal('XMLHttpRequest', Storage)
})
afterEach(() => void vi.unstubAllGlobals())

function openField() {
  vi.spyOn(apiClient, 'post').mockImplementation(async () => {
    uploads += 1
    return { uploadUrl: 'put', contentType: 'text/plain', fileUrl: `stored${uploads}` } as never
  })
  // Hands each new value back as a prop, as v-model in a parent would.
  const field = mount(AgentUploadField, {
    props: {
      label: '资料',
      uploadType: 'file',
      modelValue: [],
      'onUpdate:modelValue': (modelValue) => field.setProps({ modelValue }),
    },
  })
  async function pick(name: string, size = 1) {
    await field.get('.panel > button').trigger('click')
    // Sought in the whole document, since the file input isn't inside the mounted field.
    const input = document.querySelector<HTMLInputElement>('input[type=file]')
    if (!input) return
    const file = new File(['a'], name)
    // Only claims the size, which spares the test a file of 10 MB.
    Object.defineProperty(file, 'size', { value: size })
    Object.defineProperty(input, 'files', { value: [file] })
    input.dispatchEvent(new Event('change'))
    await flushPromises()
  }
  const remove = (name: string) => field.get(`[aria-label="删除${name}"]`).trigger('click')
  const names = () => field.props('modelValue').map((file) => 'name' in file && file.name)
  const isComplete = () => field.vm.isComplete()
  return { pick, remove, names, isComplete }
}

it('removes the document that was tapped, whatever was removed before', async () => {
  const { pick, remove, names } = openField()
  await pick('1.pdf')
  await pick('2.pdf')
  await vi.waitFor(() => expect(names()).toEqual(['1.pdf', '2.pdf']))
  await remove('1.pdf')
  // 2.pdf has moved up to the first place by now, so a field that went by earlier positions would
  // remove the wrong file below.
  await pick('3.pdf')
  await vi.waitFor(() => expect(names()).toEqual(['2.pdf', '3.pdf']))
  await remove('2.pdf')
  expect(names()).toEqual(['3.pdf'])
})

it('is complete without the document that failed, once she has removed it', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.stubGlobal(
    'XMLHttpRequest',
    class extends Storage {
      /**
       * The request still ends with onload: a server error is a reply too, and only the status
       * tells.
       */
      status = 500
    },
  )
  const { pick, remove, isComplete } = openField()
  await pick('1.pdf')
  await vi.waitFor(() => expect(dialogs.toast?.text).toBe('上传失败'))
  // Evaluated from left to right: isComplete() puts up the toast that the second element reads.
  expect([isComplete(), dialogs.toast?.text]).toEqual([false, '有文件上传失败，请删除后重新上传'])
  await remove('1.pdf')
  expect(isComplete()).toBe(true)
})

// Exactly 10485760 bytes pass and one more is refused. A refused file must not even ask for an
// upload address.
it.each([
  { name: 'a.PDF', size: 1, told: '文件只能上传pdf、doc、docx、xls、xlsx、ppt、pptx、txt格式' },
  { name: 'a.pdf', size: megabytes10 + 1, told: '文件大小不能超过 10M' },
  { name: 'a.pdf', size: megabytes10, told: undefined },
])('of $name with $size bytes says: $told', async ({ name, size, told }) => {
  const { pick } = openField()
  await pick(name, size)
  expect([dialogs.toast?.text, uploads]).toEqual([told, told ? 0 : 1])
})

it('shortens long names', () => {
  expect(['a.pdf', 'ab.pdf'].map(shortName)).toEqual(['a.pdf', 'ab.pdf...'])
})
