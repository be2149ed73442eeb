/*
 * Checks how a photo is cropped and how frames that fail are retried. `visiblePart` is tested with
 * plain numbers; the rest replaces `createImageBitmap`, from which the frames come here, and the
 * drawing, so no camera is needed.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { readFile } from '@/platform/files'
import * as workerPool from '@/platform/pictures/workerPool'
import { grabFrame, photograph, visiblePart } from './photograph'

it.each([
  ['a webcam in a tall box', [1280, 720], [390, 600], [406, 0, 468, 720]],
  ['a phone in a wide box', [2160, 3840], [600, 390], [0, 1218, 2160, 1404]],
  ['a box of the same shape', [1280, 720], [640, 360], [0, 0, 1280, 720]],
])('crops both sides to what the preview shows: %s', (_, frame, box, expected) => {
  const size = ([width, height]: number[]) => ({ width, height })
  const { left, top, width, height } = visiblePart(size(frame), size(box))
  expect([left, top, width, height]).toEqual(expected)
})

it('takes the next frame when one cannot be drawn, and says so when none can', async () => {
  const frames: number[] = []
  // `push` returns the new length, which serves as the image, while the array counts the frames
  // taken.
  vi.stubGlobal('createImageBitmap', async () => frames.push(frames.length))
  onTestFinished(() => void vi.unstubAllGlobals())
  const draw = vi.spyOn(workerPool, 'processPictureNow')
  const video = document.createElement('video')

  draw.mockRejectedValueOnce(new Error('not drawn')).mockResolvedValue(new Blob(['essay']))
  expect(await (await readFile(await photograph(video))).text()).toBe('essay')
  expect(frames).toHaveLength(2)

  // Now all five tries fail, and the last error comes through.
  draw.mockRejectedValue(new Error('not drawn'))
  await expect(photograph(video)).rejects.toThrow('not drawn')
})

it('waits for a frame only while the camera is on', async () => {
  vi.stubGlobal('createImageBitmap', () => Promise.reject(new Error('no frame yet')))
  onTestFinished(() => void vi.unstubAllGlobals())
  const video = document.createElement('video')
  video.srcObject = new MediaStream()
  const frame = grabFrame(video, 60_000)
  // Tries are 50 ms apart, so the one after this finds no source and rejects, long before the
  // minute is over.
  setTimeout(() => (video.srcObject = null), 60)
  await expect(frame).rejects.toThrow('相机没有画面')
})
