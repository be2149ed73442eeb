/*
 * Prepares small temporary files with a compressor chosen by each test, then checks the returned
 * path and the reports. A failed compression falls back to the original silently, an empty result
 * does so with a report, and an empty original is rejected. The mocked monitor collects its
 * reports in a shared array, which is emptied before each test along with the toast.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { writeFile } from '@/platform/files'
import { monitor } from '@/platform/monitor'
import { preparePicture } from './preparePicture'

const reports: string[] = []
const file = (name: string, text: string) => writeFile('tmp', name, new Blob([text]))

beforeEach(() => {
  reports.length = 0
  dialogs.toast = undefined
  vi.spyOn(monitor, 'sendException').mockImplementation(({ name, message }) => {
    reports.push(`${name} ${message}`)
  })
})

it('uploads the compressed picture, or the original when compression fails', async () => {
  const photo = await file('a.jpg', 'photo')
  const smaller = await file('a.jpg', 'small')
  expect(await preparePicture(photo, '相册', async () => smaller)).toBe(smaller)
  expect(await preparePicture(photo, '相册', () => Promise.reject(new Error()))).toBe(photo)
  expect(reports).toEqual([])
})

it('uploads the original and reports it when the compressed picture is empty', async () => {
  const photo = await file('a.jpg', 'photo')
  // Has the same name as the original but needs a path of its own: the original must still hold
  // its 5 bytes when it is measured.
  const empty = await file('a.jpg', '')
  expect(await preparePicture(photo, '拍照', async () => empty)).toBe(photo)
  expect(reports).toEqual([
    expect.stringMatching(
      /^EmptyImageFile 压缩结果为空，已改用原图；来源：拍照；原图大小：5；系统：.+；文件：a.jpg$/,
    ),
  ])
})

it('rejects an empty photo with a toast', async () => {
  const empty = await file('a.jpg', '')
  // The compressor returns the path it was given, so the check for an empty compression result is
  // skipped and just the final check reports.
  await expect(preparePicture(empty, '相册', async (path) => path)).rejects.toThrow()
  expect(reports).toEqual([
    expect.stringContaining('待上传文件为空，已拦截；来源：相册；原图大小：0'),
  ])
  expect(dialogs.toast?.text).toBe('图片读取失败，请重新拍照或选择图片')
})
