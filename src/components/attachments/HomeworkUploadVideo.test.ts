/*
 * Offers the uploader a second video under different limits, with picking and uploading stubbed,
 * and checks the toast and the emitted events.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { writeFile } from '@/platform/files'
import * as picker from '@/platform/media/chooseVideo'
import { shownToast } from '@/testSupport'
import * as oss from '@/utils/upload/uploadToOss'
import HomeworkUploadVideo from './HomeworkUploadVideo.vue'

const known = { name: '一', url: 'https://a.cn/1.mp4' }
const added = { name: 'b.MOV', url: 'https://a.cn/2.mov' }

// The picked video has size 5 and length 90, so it passes the default limits but fails a maxSize
// of 4 or a maxDuration of 60. A row without `reported` expects a refusal.
it.each([
  { props: {}, told: '上传成功', reported: [known, added] },
  { props: { maxCount: 1 }, told: '最多只能上传1个视频' },
  { props: { maxSize: 4 }, told: '视频大小不能超过200M' },
  { props: { maxDuration: 60 }, told: '视频时长不能超过1分钟' },
  { props: { disable: true }, told: undefined },
])('with one video and $props: $told', async ({ props, told, reported }) => {
  const path = await writeFile('tmp', added.name, new Blob(['video']))
  const video = { path, name: added.name, size: 5, length: 90 }
  vi.spyOn(picker, 'chooseVideo').mockResolvedValue(video)
  const send = vi.spyOn(oss, 'uploadToOss').mockResolvedValue(added.url)
  const uploader = mount(HomeworkUploadVideo, { props: { list: [known], ...props } })
  await uploader.get('button').trigger('click')
  // No choice may be open here, as when the uploader is disabled.
  dialogs.actions?.answer(0)
  await vi.waitFor(() => expect(shownToast()).toBe(told))
  await flushPromises()
  // For a refused video `reported` is undefined, which is also what emitted gives for an event
  // that never fired.
  expect(uploader.emitted('update:list')).toEqual(reported && [[reported]])
  expect(uploader.emitted('upload')).toEqual(reported && [[added]])
  if (reported) expect(send).toHaveBeenCalledWith(path, 'VIDEO', 'mov')
})
