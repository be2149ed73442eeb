/*
 * Sends a batch of one work through the mounted component, with a `submit` and a `leave` that the
 * tests can watch. `submitBatch` goes as far as the tap on the submit button and returns the
 * `leave` mock, so a test can go on while the sending is still under way.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { goBack, openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, shownToast, stubService } from '@/testSupport'
import { useWorkList } from '@/utils/uploadWorks/useWorkList'
import BatchUpload from './BatchUpload.vue'

/** Submits one essay with a picture. */
async function submitBatch(submit: () => Promise<void>) {
  stubService(() => ({ code: 200, data: { remainNum: 5 } }))
  await openTestPage('/pages/zw/upload/index')
  const list = useWorkList({ noun: '作文', maxPictures: 6 })
  list.works.value[0].userImgAnswerList = [{ imgUrl: '1' }]
  const leave = vi.fn(async () => {})
  const texts = { title: '提交作文', addText: '添加', submitText: '提交', failed: '提交失败' }
  const page = mount(BatchUpload, {
    props: { list, ...texts, submit, leave },
    global: { provide: { [pageKey as symbol]: topPage()! } },
  })
  onTestFinished(() => page.unmount())
  await flushPromises()
  await page.get('.van-button--primary').trigger('click')
  await flushPromises()
  return leave
}

it('says that the network is missing, and sends nothing', async () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const submit = vi.fn()
  await submitBatch(submit)
  expect([shownToast(), submit.mock.calls]).toEqual(['没有网络，请连接网络后再提交', []])
})

it('leaves the message alone that the teacher has opened while the works were sent', async () => {
  // Assigned when `submit` runs, which is during the tap in `submitBatch`. Until it is called, the
  // works count as still being sent.
  let reply!: () => void
  const leave = await submitBatch(() => new Promise<void>((resolve) => (reply = resolve)))

  await openPage('/pages/zw/index?id=1')
  reply()
  await flushPromises()
  expect(leave).not.toHaveBeenCalled()
  await goBack()
  await flushPromises()
  expect(leave).toHaveBeenCalledOnce()
})
