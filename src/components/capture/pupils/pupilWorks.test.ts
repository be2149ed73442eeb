/*
 * Checks that refusalsOf gives one entry for each of two works, in the order sent: undefined for
 * one that was taken, otherwise a reason. An index may come as text, so '1' means the second
 * pupil.
 */
import { expect, it } from 'vitest'
import { refusalsOf } from './pupilWorks'

const taken = { success: true }
const refused = { success: false, errorMsg: '已提交过作业' }

it.each([
  [
    'by their index',
    [
      { index: '1', ...refused },
      { index: 0, ...taken },
    ],
    [undefined, '已提交过作业'],
  ],
  ['by their position, without one', [taken, refused], [undefined, '已提交过作业']],
  ['of which one is missing', [taken], [undefined, '提交失败']],
  // The first pupil must not pass for submitted: the photos would be deleted.
  ['of which only the second came', [{ index: 1, ...taken }], ['提交失败', undefined]],
  ['without a reason', [{ success: false }, { errorMsg: '' }], ['提交失败', '提交失败']],
])('matches results %s to the pupils', (_, results, refusals) => {
  expect(refusalsOf(results, 2)).toEqual(refusals)
})
