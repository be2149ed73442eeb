/*
 * Checks how the status of a page and the list of pending pupils together decide what its card
 * shows, and which pages make up one pupil's work. A pupil missing from the list counts as done,
 * whereas a missing list leaves the question open.
 */
import { expect, it } from 'vitest'
import { PageStatus, type GridBatchResult, type GridPageResult } from '@/api/homework/recognition'
import { cardOf, failedPagesOf, isWaiting, joinColumns, workOf } from './pageResults'

const page = (status: PageStatus, fields: Partial<GridPageResult> = {}): GridPageResult => ({
  status,
  imgUrl: 'page',
  ...fields,
})
const matched = { studentId: '7', splitImgUrlList: ['left', 'right'] }
const [failed, found, duplicate, noFirstDraft, noQuota] = [0, 1, 2, 3, 4] as const

// After the label and the pictures, the optional last value says whether the page waits to be
// handed in. A waiting page is shown whole; once uploaded it is shown as its columns, or whole if
// it has none.
it.each([
  [page(failed), [], '上传失败', ['page']],
  [page(found, matched), [{ id: '7', status: 'UnSubmit' }], '识别成功，待上传', ['page'], true],
  // Some lists of pupils have no status.
  [page(found, matched), [{ id: '7' }], '识别成功，待上传', ['page'], true],
  [page(found, matched), [{ id: '7', status: 'Uploaded' }], '上传成功', ['left', 'right']],
  [page(found, matched), [{ id: '8' }], '上传成功', ['left', 'right']],
  [page(found, { studentId: '7', splitImgUrlList: null }), [], '上传成功', ['page']],
  // The pupils could not be loaded.
  [page(found, matched), undefined, undefined, ['page']],
])('shows the pictures of %o, with %o pending, as %s', (result, pending, ...shown) => {
  const { label, pictures, note } = cardOf(result, pending, '作文')
  const [expected, images, canSubmit = false] = shown
  expect([label, pictures, isWaiting(result, pending)]).toEqual([expected, images, canSubmit])
  expect(note).toBeUndefined()
})

it.each([
  [duplicate, '作文', '重复上传', '当前学生已提交，不再重复提交 批改作文'],
  [duplicate, '作业', '重复上传', '当前学生已提交，不再重复提交'],
  [noFirstDraft, '作文', undefined, '未提交一稿作业，请先提交一稿作业 再重新提交'],
  [noQuota, '作文', undefined, '批改次数已达上限'],
])('explains status %i of %s without a picture', (status, noun, label, note) => {
  const card = cardOf(page(status, matched), [{ id: '7' }], noun)
  // A status without a label must have no tone either, and the columns of the page aren't shown
  // although it has some.
  expect(card).toEqual({ ...(label && { label, tone: 'amber' }), note, pictures: [] })
  // Nothing of the pupil was taken, unless there is another work.
  expect(isWaiting(page(status, matched), [{ id: '7' }])).toBe(true)
  expect(isWaiting(page(status, matched), [])).toBe(false)
})

it('hands in the given pages with those that wait for the same pupil', () => {
  const run = {
    imgResultJson: [
      page(found, { imgUrl: 'b', studentId: '7' }),
      page(failed, { imgUrl: 'd' }),
      page(found, { imgUrl: 'c', studentId: '8' }),
      page(noQuota, { imgUrl: 'e', studentId: '7' }),
      page(found, { imgUrl: 'a', studentId: '7' }),
      page(failed, { imgUrl: 'f' }),
    ],
  } as GridBatchResult
  expect(failedPagesOf(run)).toEqual(['d', 'f'])
  // Page e goes along despite its status, because pupil 7 is still pending.
  expect(workOf(run, [], '7', [{ id: '7' }])).toEqual(['b', 'e', 'a'])
  // The run's order is b, d, c, e, a, f. Marked as f, d, the two swap places: f goes where d was,
  // and d comes last.
  expect(workOf(run, ['f', 'd'], '7', [{ id: '7' }])).toEqual(['b', 'f', 'e', 'a', 'd'])
  // Pupil 7 isn't pending here, so b, e and a count as handed in and only the marked pages remain.
  expect(workOf(run, ['f', 'd'], '7', [{ id: '8' }])).toEqual(['f', 'd'])
  expect(failedPagesOf({ ...run, imgResultJson: null })).toEqual([])
})

it('joins the columns of all pages, and keeps a page whole that has none', () => {
  // An empty list and undefined both mean no columns, so b and c stay whole.
  const columns = [['a1', 'a2'], [], undefined, ['d1']]
  expect(joinColumns(['a', 'b', 'c', 'd'], columns)).toEqual(['a1', 'a2', 'b', 'c', 'd1'])
})
