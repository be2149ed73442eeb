import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { goBack, openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { useWorkList } from '@/utils/uploadWorks/useWorkList'
import BatchUpload from './BatchUpload.vue'

it('leaves the message alone that the teacher has opened while the works were sent', async () => {
  stubService(() => ({ code: 200, data: { remainNum: 5 } }))
  await openTestPage('/pages/zw/upload/index')
  const list = useWorkList({ noun: '作文', maxPictures: 6 })
  list.works.value[0].userImgAnswerList = [{ imgUrl: '1' }]
  let reply!: () => void
  const sent = new Promise<void>((resolve) => (reply = resolve))
  const leave = vi.fn(async () => {})
  const texts = { title: '提交作文', addText: '添加', submitText: '提交', failed: '提交失败' }
  const page = mount(BatchUpload, {
    props: { list, ...texts, submit: () => sent, leave },
    global: { provide: { [pageKey as symbol]: topPage()! } },
  })
  onTestFinished(() => page.unmount())
  await flushPromises()
  await page.get('.van-button--primary').trigger('click')
  await flushPromises()

  await openPage('/pages/zw/index?id=1')
  reply()
  await flushPromises()
  expect(leave).not.toHaveBeenCalled()
  await goBack()
  await flushPromises()
  expect(leave).toHaveBeenCalledOnce()
})
