/*
 * Mounts the homework page in preview mode, where what it shows comes from a stored draft and not
 * from the service. One test stores a draft and checks what is shown, refused and removed; the
 * other expects a toast, and so needs a store without a draft.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, storedValues, stubService } from '@/testSupport'
import HomeworkPage from './detail.vue'

async function openPreview() {
  await openTestPage('/pages/homework/common/detail?previewMode=teacher&homeworkId=7')
  // A request would fail with code 500, and `calls` tells whether one was made at all.
  const calls = stubService(() => ({ code: 500 }))
  const page = mount(HomeworkPage, {
    global: { provide: { [pageKey as symbol]: stack[0] }, stubs: { teleport: true } },
  })
  await flushPromises()
  return { page, calls }
}

it('a preview requests nothing, refuses what would change something, and leaves nothing behind', async () => {
  storedValues.set('homework_common_preview_draft_v1', {
    version: 1,
    savedAt: 1,
    data: {
      homeworkName: '给家里的长辈讲一个成语故事',
      homeworkPhotoList: [{ imgUrl: 'https://a.cn/1.jpg' }],
      voiceAttachmentList: [{ localUrl: 'tmp/1/a.mp3' }],
    },
  })
  const { page, calls } = await openPreview()
  // The title has 13 characters: the first 10 are shown, followed by dots.
  expect(page.text()).toContain('给家里的长辈讲一个成...')
  await page.find('[aria-expanded]').trigger('click')
  expect(page.text()).toContain('录音1')
  const refused = ['作业分发', '去修改', '录音1', '未提交 (0)', '已点评 0', '优秀作业', '搜索']
  for (const name of refused) {
    // Cleared for each button, or the toast of the one before would pass for its own.
    dialogs.toast = undefined
    const button = page.findAll('button').find((other) => other.text().startsWith(name))
    await button!.trigger('click')
    // The name is compared too, so that a failure tells which button it was.
    expect([name, dialogs.toast]).toEqual([name, { text: '预览模式下不可操作' }])
  }
  expect(calls).toEqual([])
  page.unmount()
  expect(storedValues.get('homework_common_preview_draft_v1')).toBeUndefined()
})

it('says that there is nothing to preview', async () => {
  await openPreview()
  expect(dialogs.toast).toEqual({ text: '预览数据不存在' })
})
