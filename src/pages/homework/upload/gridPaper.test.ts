/*
 * Mounts the grid paper page three times to see how long the chosen paper lasts. A choice survives
 * when the earlier page was never unmounted, and is gone after a proper unmount.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { RunType } from '@/api/homework/recognition'
import RecognitionUpload from '@/components/recognition/RecognitionUpload.vue'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, stubService } from '@/testSupport'
import GridPaper from './gridPaper.vue'

it('reads restored photos as the paper that was chosen for them, and others as the usual one', async () => {
  const expireTime = Date.now() + 60_000
  useUserStore().setLoginInfo({ token: 't', expireTime, userInfo: { id: '1' } })
  stubService(() => ({ code: 200, data: [] }))
  await openTestPage('/pages/homework/upload/gridPaper?homeworkId=7')
  async function open() {
    const page = mount(GridPaper, { global: { provide: { [pageKey as symbol]: topPage()! } } })
    await flushPromises()
    // `runType` is a function so that each call reads the prop as it is then, also after the tap
    // on another paper.
    return { page, runType: () => page.getComponent(RecognitionUpload).props('runType') }
  }
  const first = await open()
  await first.page
    .findAll('button')
    .find((button) => button.text().startsWith('多栏稿纸'))!
    .trigger('click')
  expect(first.runType()).toBe(RunType.essayColumns)

  // The phone has closed the app: nothing could be tidied up.
  const second = await open()
  expect(second.runType()).toBe(RunType.essayColumns)
  // Unmounting lets the page tidy up, unlike the first one, so the third page starts with the
  // usual paper again.
  second.page.unmount()
  expect((await open()).runType()).toBe(RunType.essay)
})
