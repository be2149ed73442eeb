import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { goBack, openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import PhotoSheet from './PhotoSheet.vue'

/** A sheet with one uploaded picture. */
function open() {
  // An object, so that a test can change the answer of the mounted stub.
  const uploads = { isComplete: true }
  const UploadImgDrag = defineComponent({
    setup(_, { expose }) {
      expose({ isComplete: () => uploads.isComplete })
      return () => null
    },
  })
  const sheet = mount(PhotoSheet, {
    props: { show: true, classId: '7', photos: [{ imgUrl: 'a.jpg' }] },
    global: { stubs: { UploadImgDrag }, provide: { [pageKey as symbol]: topPage() } },
  })
  const recognize = async () => {
    await sheet.findAll('.van-button')[1].trigger('click')
    await flushPromises()
  }
  return { sheet, uploads, recognize }
}

it('leaves out no picture that is still uploading, and keeps the table without scores', async () => {
  // The stub reads this variable at each call, so assigning it changes the next answer.
  let records: object[] | null = []
  const calls = stubService(() => ({ code: 200, data: { records } }))
  const { sheet, uploads, recognize } = open()

  uploads.isComplete = false
  await recognize()
  expect(calls).toEqual([])

  uploads.isComplete = true
  // The loop assigns the outer `records`, which the service then returns: first an empty list,
  // then null.
  for (records of [[], null]) {
    await recognize()
    expect(dialogs.toast?.text).toBe('未识别到成绩数据')
  }
  expect(sheet.emitted('importComplete')).toBeUndefined()

  records = [{ studentName: '张三', items: [{ subject: '数学', score: '90.00' }] }]
  await recognize()
  expect(calls.at(-1)?.body).toEqual({ imageUrls: ['a.jpg'] })
  expect(sheet.emitted('importComplete')).toEqual([
    [{ method: 'camera', subjects: [{ subject: '数学', sort: 0 }], records }],
  ])
})

it('fills the table when the teacher returns from a page that covered the recognition', async () => {
  // Must come before `open`, which provides the page that is on top at that moment.
  await openTestPage('/pages/private-score/createWizard/index')
  stubService(async () => {
    // Opened before the answer is given, so the result arrives while the sheet's page is covered.
    await openPage('/pages/my/export/index')
    return { code: 200, data: { records: [{ studentName: '张三', items: [] }] } }
  })
  const { sheet, recognize } = open()
  await recognize()
  expect(sheet.emitted('importComplete')).toBeUndefined()
  await goBack()
  await flushPromises()
  expect(sheet.emitted('importComplete')).toHaveLength(1)
})
