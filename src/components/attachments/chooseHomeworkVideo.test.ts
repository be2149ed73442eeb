/*
 * Checks the size and length limits at their edges, and that a full list is refused before any
 * choice is offered.
 */
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { chooseHomeworkVideo, refusalOf } from './chooseHomeworkVideo'

// 200 × 1024 × 1024 bytes still pass, and 300.9 s are floored to 300.
it.each([
  [209_715_200, 300.9, undefined],
  [209_715_201, 20, '视频大小不能超过200M'],
  [1000, 301, '视频时长不能超过5分钟'],
  [1000, 0, undefined],
])('a video of %i bytes and %d s', (size, length, refusal) => {
  expect(refusalOf({ size, length })).toBe(refusal)
})

it('takes no seventh video', () => {
  void chooseHomeworkVideo(6, () => {})
  expect([dialogs.toast?.text, dialogs.actions]).toEqual(['最多只能上传6个视频', undefined])
})
